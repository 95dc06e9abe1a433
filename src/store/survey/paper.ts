import type { GivenAnswer, SurveyOption, SurveyPaperQuestion, SurveyPaperRecord } from '@/api/survey'
import { surveyQuestionTypes } from '@/api/questionTypes'
import { answerAfterTap, chosenNames } from '@/commons/choice'

/** A survey's questions in their order, with the learner's answers. */
export type SurveyPaper = Pick<
  SurveyPaperRecord,
  'name' | 'type' | 'questionaryDetail' | 'questionaryDetailRich'
> & {
  permitViewCount: boolean
  /** All questions on one page that scrolls, or one a page. */
  isOnePage: boolean
  isAnswered: boolean
  questions: SurveyQuestion[]
}

export type SurveyQuestion = Pick<SurveyPaperQuestion, 'id' | 'type' | 'content' | 'dimensionId'> &
  GivenWords & {
    required: boolean
    /** 0: no limit. */
    minChoice: number
    maxChoice: number
    questionAttrs: SurveyOption[]
    subs: MatrixRow[]
    /** What stands above the question, where a part of the paper begins. */
    dimension?: DimensionHead
  }

/**
 * Texts travel and are kept as they are: a single choice "2", a multiple choice "2,0" in the order in which the options
 * were ticked, own words the text itself. A matrix has its answers in its rows.
 */
export type GivenWords = { answer: string; remark: string }

export type MatrixRow = { id: string; content: string; questionAttrs: SurveyOption[]; answer: string }

export type DimensionHead = {
  /** Its place on a paper of one page. */
  number?: number
  name: string
  /** HTML. */
  description: string
  /** Of an evaluation, in percent. */
  satisfaction?: number
}

const firstEvaluationType = 3
/** Evaluations above that ask for no notes. */
const lastTypeWithNotes = 4
const asksForNote = 11

export function paperOf({ dimensions, answers, answerPaperRule, ...paper }: SurveyPaperRecord): SurveyPaper {
  const isOnePage = answerPaperRule !== 2
  const questions = dimensions.flatMap(({ questions = [], name = '', description, avgScorePercent }, at) => {
    const isRated = paper.type >= firstEvaluationType && avgScorePercent !== undefined
    const head: DimensionHead = {
      name,
      description: description ?? '',
      ...(isOnePage && { number: at + 1 }),
      ...(isRated && { satisfaction: Math.round(avgScorePercent ?? 0) / 100 }),
    }
    return questions.map((question, index) => {
      const hasHead = name && (index === 0 || !isOnePage)
      return { ...questionOf(question), ...(hasHead && { dimension: head }) }
    })
  })
  if (answers) fillIn(questions, answers)
  return {
    ...paper,
    permitViewCount: !!Number(paper.permitViewCount),
    isOnePage,
    isAnswered: !!answers,
    questions,
  }
}

function questionOf(question: SurveyPaperQuestion): SurveyQuestion {
  const { questionAttrs, subs, required, minChoice, maxChoice, ...rest } = question
  return {
    ...rest,
    required: !!Number(required),
    minChoice: minChoice ?? 0,
    maxChoice: maxChoice ?? 0,
    questionAttrs: questionAttrs ?? [],
    subs: (subs ?? []).map((row) => ({ ...row, questionAttrs: row.questionAttrs ?? [], answer: '' })),
    answer: '',
    remark: '',
  }
}

/** Puts answers in their places; those of questions that the paper doesn't have are dropped. */
export function fillIn(questions: SurveyQuestion[], answers: readonly GivenAnswer[]): void {
  const answerOf = new Map(answers.map((answer) => [answer.questionId, answer]))
  for (const question of questions) {
    for (const place of [question, ...question.subs]) {
      const given = answerOf.get(place.id)
      place.answer = String(given?.answer ?? '')
      if ('remark' in place) place.remark = given?.remark ?? ''
    }
  }
}

/** The way back from `fillIn`: what stands in the places. */
export function givenAnswers(questions: readonly SurveyQuestion[]): GivenAnswer[] {
  return questions
    .flatMap(({ id, answer, remark, subs }) => [{ id, answer, remark }, ...subs])
    .filter((place) => place.answer)
    .map(({ id, answer, ...rest }) => ({
      questionId: id,
      answer,
      ...('remark' in rest && rest.remark && { remark: rest.remark }),
    }))
}

export function hasSameAnswers(one: SurveyPaper, other: SurveyPaper | undefined): boolean {
  const [ours, theirs] = [one, other].map((paper) => JSON.stringify(givenAnswers(paper?.questions ?? [])))
  return ours === theirs
}

/* Choices */

/** What the question says once an option has been tapped. A note belongs to the choice that it was written for. */
export function afterTap(question: SurveyQuestion, name: string): GivenWords | undefined {
  const answer = answerAfterTap(question, name)
  return answer === undefined ? undefined : { answer, remark: '' }
}

/** One of the chosen options asks the learner to say more. */
export function takesNote({ type }: Pick<SurveyPaper, 'type'>, question: SurveyQuestion): boolean {
  if (type > lastTypeWithNotes) return false
  const names = chosenNames(question)
  return question.questionAttrs.some(
    (option) => Number(option.type) === asksForNote && names.includes(String(option.name)),
  )
}

export function hasAnswer({ answer, subs, type }: SurveyQuestion): boolean {
  return type === surveyQuestionTypes.matrix ? subs.some((row) => row.answer) : answer !== ''
}
