import type { QuestionAnswer, QuestionAttr, QuestionType } from '@/api/exam'

/** A question with its right answer; the paper of a running attempt doesn't tell it. */
export type DemoQuestion = Omit<QuestionAnswer, 'subs' | 'answerRecord'> & {
  questionAttrCopys: QuestionAttr[]
  subs?: DemoQuestion[]
  /** Milliseconds: attempts whose paper was loaded before have to answer it anew. */
  changedAt?: number
}

type Draft = Omit<DemoQuestion, 'id'>

const isRight = '0'
const isWrong = '1'

function draft(
  type: QuestionType,
  points: number,
  content: string,
  attrs: Omit<QuestionAttr, 'id'>[],
): Draft {
  return {
    type,
    score: points * 100,
    content: `<p>${content}</p>`,
    parsing: `<p>出自《${type === 5 ? '服务规范' : '消防安全手册'}》，课程里有详细讲解。</p>`,
    questionAttrCopys: attrs.map((attr, index) => ({ id: `${index}`, ...attr })),
  }
}

const options = (texts: string[], rights: number[]): Omit<QuestionAttr, 'id'>[] =>
  texts.map((value, name) => ({ name, value, type: rights.includes(name) ? isRight : isWrong }))

export const single = (content: string, right: number, ...texts: string[]): Draft =>
  draft(1, 2, content, options(texts, [right]))

export const multiple = (content: string, rights: number[], ...texts: string[]): Draft =>
  draft(2, 4, content, options(texts, rights))

export const trueOrFalse = (content: string, isTrue: boolean): Draft =>
  draft(3, 2, content, [{ name: 0, type: isRight, value: isTrue ? '1' : '0' }])

/** Each "()" is a blank. */
export const fillIn = (content: string, reference: string): Draft =>
  draft(4, 4, content, [{ name: 0, type: isRight, value: reference }])

export const essay = (content: string, reference: string): Draft =>
  draft(5, 10, content, [{ name: 0, type: isRight, value: reference }])

/** `right` holds the places of the texts in their right order. */
export const ordering = (content: string, right: number[], ...texts: string[]): Draft =>
  draft(8, 5, content, [
    ...options(texts, []),
    { name: texts.length, type: isRight, value: right.map((name) => `${name}|`).join('') },
  ])

export const reading = (content: string, ...subs: Draft[]): Draft => ({
  ...draft(6, 0, content, []),
  score: subs.reduce((sum, { score }) => sum + score, 0),
  subs: subs.map((sub) => ({ ...sub, id: '' })),
})

/** A film or sound that the editor has put into the text. */
export const media = (fileId: string, type: 'mp3' | 'mp4'): string =>
  `<img id="preview-${fileId},0,${type}" class="video-img" src="" />`

/** Ids follow from the exam and the place on its paper. */
export function numbered(examId: string, drafts: Draft[]): DemoQuestion[] {
  const withId = (question: Draft, id: string): DemoQuestion => ({
    ...question,
    id,
    questionAttrCopys: question.questionAttrCopys.map((attr) => ({ ...attr, id: `${id}-${attr.id}` })),
    subs: question.subs?.map((sub, index) => withId(sub, `${id}-${index + 1}`)),
  })
  return drafts.map((question, index) => withId(question, `${examId}-${index + 1}`))
}

/** As a learner gets it who has still to answer. */
export function withoutSolution({
  changedAt: _,
  parsing: _parsing,
  subs,
  ...question
}: DemoQuestion): QuestionAnswer {
  const attrs = question.questionAttrCopys.map((attr) =>
    question.type === 3 ? { ...attr, value: '' } : { ...attr, type: undefined },
  )
  const isAnswerKey = (index: number): boolean => question.type === 8 && index === attrs.length - 1
  return {
    ...question,
    questionAttrCopys: [4, 5].includes(question.type)
      ? []
      : attrs.filter((_attr, index) => !isAnswerKey(index)),
    subs: subs?.map((sub) => ({ ...withoutSolution(sub), parentId: question.id })),
  }
}

/** Hundredths of a point for an answer; null where a person has to judge it. */
export function scoreOf({ type, score, questionAttrCopys }: DemoQuestion, answer: string): number | null {
  if (type === 4 || type === 5) return answer ? null : 0
  const rights = questionAttrCopys.filter((attr) => attr.type === isRight)
  const right = type === 1 || type === 2 ? rights.map(({ name }) => String(name)) : [rights[0]?.value]
  const given = type === 2 ? answer.split(',').sort() : [answer]
  return given.join() === right.sort().join() ? score : 0
}
