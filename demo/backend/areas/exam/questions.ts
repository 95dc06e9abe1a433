import type { QuestionAnswer, QuestionAttr } from '@/api/exam'
import { isWritten, questionTypes, type QuestionType } from '@/api/questionTypes'

/** A question with its right answer; the paper of a running attempt doesn't tell it. */
export type DemoQuestion = Omit<QuestionAnswer, 'subs' | 'answerRecord'> & {
  questionAttrCopys: QuestionAttr[]
  subs?: DemoQuestion[]
  /** Milliseconds: attempts whose paper was loaded before have to answer it anew. */
  changedAt?: number
}

export type Draft = Omit<DemoQuestion, 'id' | 'score' | 'subs'> & { subs?: Draft[] }
/** What a right answer to each type of question is worth, in points. */
export type Scale = Partial<Record<QuestionType, number>>

const isRight = '0'
const isWrong = '1'

function draft(type: QuestionType, content: string, attrs: Omit<QuestionAttr, 'id'>[]): Draft {
  return {
    type,
    content: `<p>${content}</p>`,
    parsing: `<p>出自《${type === questionTypes.essay ? '服务规范' : '消防安全手册'}》，课程里有详细讲解。</p>`,
    questionAttrCopys: attrs.map((attr, index) => ({ id: `${index}`, ...attr })),
  }
}

const options = (texts: string[], rights: number[]): Omit<QuestionAttr, 'id'>[] =>
  texts.map((value, name) => ({ name, value, type: rights.includes(name) ? isRight : isWrong }))

export const single = (content: string, right: number, ...texts: string[]): Draft =>
  draft(questionTypes.single, content, options(texts, [right]))

export const multiple = (content: string, rights: number[], ...texts: string[]): Draft =>
  draft(questionTypes.multiple, content, options(texts, rights))

export const trueOrFalse = (content: string, isTrue: boolean): Draft =>
  draft(questionTypes.trueOrFalse, content, [{ name: 0, type: isRight, value: isTrue ? '1' : '0' }])

/** Each "()" is a blank. */
export const fillIn = (content: string, reference: string): Draft =>
  draft(questionTypes.blanks, content, [{ name: 0, type: isRight, value: reference }])

export const essay = (content: string, reference: string): Draft =>
  draft(questionTypes.essay, content, [{ name: 0, type: isRight, value: reference }])

/** `right` holds the places of the texts in their right order. */
export const ordering = (content: string, right: number[], ...texts: string[]): Draft =>
  draft(questionTypes.ordering, content, [
    ...options(texts, []),
    { name: texts.length, type: isRight, value: right.map((name) => `${name}|`).join('') },
  ])

export const reading = (content: string, ...subs: Draft[]): Draft => ({
  ...draft(questionTypes.reading, content, []),
  subs,
})

/** A film or sound that the editor has put into the text. */
export const media = (fileId: string, type: 'mp3' | 'mp4'): string =>
  `<img id="preview-${fileId},0,${type}" class="video-img" src="" />`

/** Ids follow from the exam and the place on its paper. */
export function numbered(examId: string, drafts: Draft[], scale: Scale): DemoQuestion[] {
  const withId = (question: Draft, id: string): DemoQuestion => {
    const subs = question.subs?.map((sub, index) => withId(sub, `${id}-${index + 1}`))
    return {
      ...question,
      id,
      score: subs ? totalOf(subs) : (scale[question.type] ?? 0) * 100,
      questionAttrCopys: question.questionAttrCopys.map((attr) => ({ ...attr, id: `${id}-${attr.id}` })),
      subs,
    }
  }
  return drafts.map((question, index) => withId(question, `${examId}-${index + 1}`))
}

/** Hundredths of a point. */
export const totalOf = (questions: DemoQuestion[]): number =>
  questions.reduce((sum, { score }) => sum + score, 0)

/** As a learner gets it who has still to answer. */
export function withoutSolution({
  changedAt: _,
  parsing: _parsing,
  subs,
  ...question
}: DemoQuestion): QuestionAnswer {
  const attrs = question.questionAttrCopys.map((attr) =>
    question.type === questionTypes.trueOrFalse ? { ...attr, value: '' } : { ...attr, type: undefined },
  )
  const isAnswerKey = (index: number): boolean =>
    question.type === questionTypes.ordering && index === attrs.length - 1
  return {
    ...question,
    questionAttrCopys: isWritten(question) ? [] : attrs.filter((_attr, index) => !isAnswerKey(index)),
    subs: subs?.map((sub) => ({ ...withoutSolution(sub), parentId: question.id })),
  }
}

/** Hundredths of a point for an answer; null where a person has to judge it. */
export function scoreOf(question: DemoQuestion, answer: string): number | null {
  const { type, score } = question
  if (isWritten(question)) return answer ? null : 0
  const given = type === questionTypes.multiple ? answer.split(',').sort().join() : answer
  return given === rightAnswerTo(question) ? score : 0
}

const isChoice = ({ type }: DemoQuestion): boolean =>
  type === questionTypes.single || type === questionTypes.multiple

export function rightAnswerTo(question: DemoQuestion): string {
  const rights = question.questionAttrCopys.filter((attr) => attr.type === isRight)
  if (!isChoice(question)) return rights[0]?.value ?? ''
  return rights
    .map(({ name }) => String(name))
    .sort()
    .join()
}

/** What somebody chooses who doesn't know it; of other questions, nothing. */
export function wrongAnswerTo(question: DemoQuestion): string {
  const { type, questionAttrCopys } = question
  if (type === questionTypes.trueOrFalse) return questionAttrCopys[0]?.value === '1' ? '0' : '1'
  const wrong = questionAttrCopys.find((attr) => attr.type === isWrong)
  return isChoice(question) ? String(wrong?.name ?? '') : ''
}
