import { surveyQuestionTypes } from '@/api/questionTypes'
import type { SurveyAnswerRecord } from '@/api/survey'
import validators from '@/commons/validators'
import { chosenNames } from '@/commons/choice'
import { hasAnswer, type SurveyPaper, type SurveyQuestion } from './paper'

/** Why a paper can't be handed in yet, and where. */
export type PaperProblem = { kind: 'required' | 'minimum' | 'emoji'; question: SurveyQuestion }

export function problemOf({ questions }: SurveyPaper): PaperProblem | undefined {
  const first = (kind: PaperProblem['kind'], isWrong: (question: SurveyQuestion) => boolean) => {
    const question = questions.find(isWrong)
    return question && { kind, question }
  }
  return (
    first('required', (question) => question.required && !hasAnswer(question)) ??
    first('minimum', hasTooFewTicks) ??
    first('emoji', ({ answer, remark }) => ![answer, remark].every(validators.checkEmoji.fn))
  )
}

/** A question that may be left out may be left out as a whole only. */
function hasTooFewTicks(question: SurveyQuestion): boolean {
  const count = chosenNames(question).length
  return question.type === surveyQuestionTypes.multiple && count > 0 && count < question.minChoice
}

export function unansweredCount({ questions }: SurveyPaper): number {
  return questions.filter((question) => !hasAnswer(question)).length
}

/** The answers as the platform takes them. `recordId` is that of the evaluated lecturer. */
export function answerRecords(paper: SurveyPaper, recordId?: string): SurveyAnswerRecord[] {
  return paper.questions.flatMap((question): SurveyAnswerRecord[] => {
    const { id: questionId, type, answer, remark, subs } = question
    const researchRecordId = recordId ?? question.dimensionId
    if (paper.type === 3 && type === surveyQuestionTypes.single) {
      return [{ questionId, answer, remark, score: scoreAt(question), researchRecordId }]
    }
    if (type === surveyQuestionTypes.matrix) {
      return subs.map((row) => ({
        answer: row.answer || undefined,
        score: row.questionAttrs.find(({ name }) => String(name) === row.answer)?.score ?? 0,
        questionId: row.id,
        parentId: questionId,
        type,
        researchRecordId,
      }))
    }
    return [{ questionId, answer, type, remark, researchRecordId }]
  })
}

/** An option's name is its place, too. */
function scoreAt({ answer, questionAttrs }: SurveyQuestion): number | undefined {
  return questionAttrs[parseInt(answer, 10)]?.score
}
