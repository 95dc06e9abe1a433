import { markRaw, shallowReactive } from 'vue'
import type { AnswerImage, PaperAnswer, QuestionAnswer, QuestionAttr } from '@/api/exam'
import { questionTypes, type QuestionType } from '@/api/questionTypes'
import { deleteQueImg, setMediaData, type QuestionMedia } from '@/commons/questionMedia'

/** A paper as screens show it: questions grouped by type, in the learner's own order, and numbered. */
export type Paper = {
  /** The exam's id. */
  id: string
  name: string
  /** HTML, to be shown through `xssFilter` alone. */
  examNotes: string
  /** The whole paper stands on one page; else each question has a screen of its own. */
  isOnePage: boolean
  showAnswerRule: number
  isSubjective: boolean
  /** Hundredths of a point. */
  totalScore: number
  passScore?: number
  /** Empty where the learner may not see it. */
  personalCode: string
  groups: QuestionGroup[]
  /** All questions, in the order of their numbers. */
  questions: Question[]
}

export type QuestionGroup = { type: QuestionType; score: number; questions: Question[] }

export type Question = QuestionMedia & {
  id: string
  type: QuestionType
  /** Hundredths of a point. */
  score: number
  /** HTML. */
  content: string
  parsing: string
  /** Its number on the paper, from 1; that of a sub-question among its siblings. */
  keyIndex: number
  /** Options and answer keys, in the order in which they stand. */
  questionAttrCopys: QuestionAttr[]
  /** The only part that changes, and that views follow. */
  answerRecord: AnswerRecord
  /** Of a reading question; else empty. */
  subs: Question[]
}

export type AnswerRecord = {
  /** As it travels: see `answerValue` for what each type makes of it. Empty: unanswered. */
  answer: string
  answerImageList: AnswerImage[]
  /** The learner wants to look at the question again. */
  isCheck: boolean
  /** Hundredths of a point; null while nobody has marked it. */
  score: number | null
  /** Points that a marker has typed. */
  markpaper: string
}

/** The learner's own order, which the platform drew when the attempt began. */
type OrderContent = (OrderEntry & { subsOrder?: OrderEntry[] })[]
type OrderEntry = { questionId: string; order: number; attrOrder?: { attrId: string; order: number }[] }

export function paperOf(answer: PaperAnswer): Paper {
  const { paper = {}, examRecord } = answer
  const order = readOrder(examRecord?.orderContent)
  const placeOf = new Map(order?.map((entry) => [entry.questionId, entry]))
  const all = sorted(paper.questions ?? [], ({ id }) => placeOf.get(id)?.order).map((question) => {
    const { attrOrder, subsOrder } = placeOf.get(question.id) ?? {}
    const places = new Map(subsOrder?.map((entry) => [entry.questionId, entry]))
    const subs = sorted(question.subs ?? [], ({ id }) => places.get(id)?.order)
      .map((sub) => questionOf(sub, places.get(sub.id)?.attrOrder))
      .sort((one, other) => one.type - other.type)
    for (const [index, sub] of subs.entries()) sub.keyIndex = index + 1
    return questionOf(question, attrOrder, subs)
  })

  const groups = Object.values(questionTypes)
    .map((type) => ({ type, questions: all.filter((question) => question.type === type) }))
    .filter(({ questions }) => questions.length)
    .map((group) => ({ ...group, score: sumOf(group.questions.map(({ score }) => score)) }))
  const questions = groups.flatMap((group) => group.questions)
  for (const [index, question] of questions.entries()) question.keyIndex = index + 1

  return markRaw({
    id: answer.id,
    name: answer.name,
    examNotes: answer.examNotes ?? '',
    isOnePage: answer.paperShowRule === 2,
    showAnswerRule: answer.showAnswerRule ?? 0,
    isSubjective: Number(paper.isSubjective ?? 0) !== 0,
    totalScore: paper.totalScore ?? 0,
    passScore: answer.passScore,
    personalCode: answer.isPermitViewCode === 1 ? (examRecord?.personalCode ?? '') : '',
    groups,
    questions,
  })
}

function questionOf(
  question: QuestionAnswer,
  attrOrder: OrderEntry['attrOrder'],
  subs: Question[] = [],
): Question {
  const media = setMediaData(question.content)
  const placeOf = new Map(attrOrder?.map(({ attrId, order }) => [attrId, order]))
  const { answerRecord: record } = question
  return markRaw({
    ...media,
    id: question.id,
    type: question.type,
    score: question.score,
    content: deleteQueImg(question.content ?? '', media.mediaId),
    parsing: question.parsing ?? '',
    keyIndex: 0,
    questionAttrCopys: sorted(question.questionAttrCopys ?? [], ({ id, name }) =>
      attrOrder ? (placeOf.get(id) ?? 0) : Number(name),
    ),
    answerRecord: shallowReactive({
      answer: record?.answer ?? '',
      answerImageList: record?.answerImageList ?? [],
      isCheck: false,
      score: record?.score ?? null,
      markpaper: record?.markpaper ?? '',
    }),
    subs,
  })
}

/** Without an order, or with a damaged one, the paper's own holds: better than no paper at all. */
function readOrder(orderContent: string | undefined): OrderContent | undefined {
  if (!orderContent) return undefined
  try {
    return JSON.parse(orderContent) as OrderContent
  } catch (error) {
    console.error(error)
    return undefined
  }
}

/** What has no place of its own stays behind the others, in the order in which it came. */
function sorted<T>(items: T[], placeOf: (item: T) => number | undefined): T[] {
  return [...items].sort((one, other) => (placeOf(one) ?? items.length) - (placeOf(other) ?? items.length))
}

/** Hundredths of a point as learners read them. */
export function pointsOf(hundredths: number): number {
  return Math.round(hundredths / 10) / 10
}

export function sumOf(numbers: number[]): number {
  return numbers.reduce((sum, number) => sum + number, 0)
}

/** Has any answer: a text, a choice, a photo; a reading question with one of its own questions. */
export function isAnswered({ answerRecord, subs }: Question): boolean {
  return subs.length
    ? subs.some(isAnswered)
    : answerRecord.answer !== '' || answerRecord.answerImageList.length > 0
}
