import { markRaw, shallowReactive } from 'vue'
import type { PracticeAnswer, PracticeFrom, PracticeRecord, QuestionRecord } from '@/api/practice'
import { questionTypes } from '@/api/questionTypes'
import { deleteQueImg, setMediaData, type QuestionMedia } from '@/commons/questionMedia'
import { withToggled } from '@/commons/choice'

/** A practice as screens show it: while it is answered, and when it is looked at again. */
export type PracticePaper = Omit<PracticeRecord, 'paper'> & {
  from: PracticeFrom
  questionNum: number
  questions: PracticeQuestion[]
  /** In milliseconds. */
  startedAt: number
}

export type PracticeQuestion = Omit<QuestionRecord, 'isFavorite'> &
  QuestionMedia & {
    /** In the book of wrong questions when the paper was entered. */
    wasFavorite: boolean
    /** The only part that changes, and that views follow. */
    progress: Progress
  }

export type Progress = {
  /** Names of options, joined by commas in the order in which they were chosen. */
  answer: string
  /** The learner has confirmed the answer: it stays as it is, and the solution shows. */
  isConfirm: boolean
  /** In the book of wrong questions. */
  isFavorite: boolean
}

export function paperOf({ paper, ...record }: PracticeRecord, from: PracticeFrom): PracticePaper {
  return markRaw({
    ...record,
    from,
    startedAt: Date.now(),
    questionNum: paper.questionNum,
    questions: paper.questions.map(({ isFavorite, ...question }) => {
      const media = setMediaData(question.content)
      return markRaw({
        ...question,
        ...media,
        content: deleteQueImg(question.content ?? '', media.mediaId),
        questionAttrCopys: [...(question.questionAttrCopys ?? [])].sort(byName),
        wasFavorite: !!isFavorite,
        progress: shallowReactive({ answer: '', isConfirm: false, isFavorite: !!isFavorite }),
      })
    }),
  })
}

/** From a stored copy, to be answered further. */
export function reopened(paper: PracticePaper): PracticePaper {
  const questions = paper.questions.map((question) =>
    markRaw({ ...question, progress: shallowReactive(question.progress) }),
  )
  return markRaw({ ...paper, questions })
}

/** "10" stands behind "9". */
const names = new Intl.Collator('en', { numeric: true })
const byName = (one: { name: string }, other: { name: string }): number =>
  names.compare(String(one.name), String(other.name))

export function choose({ type, progress }: PracticeQuestion, name: string): void {
  if (progress.isConfirm) return
  progress.answer = type === questionTypes.multiple ? withToggled(progress.answer, name) : name
}

/** From now on the answer stays as it is. Whoever was wrong will want to practise the question again. */
export function confirmAnswer(question: PracticeQuestion): Verdict {
  question.progress.isConfirm = true
  const verdict = verdictOf(question)
  if (verdict === 'wrong') question.progress.isFavorite = true
  return verdict
}

export type Verdict = 'right' | 'wrong' | 'unanswered'

/** Right is only who chose all right options and no other. */
export function verdictOf({ questionAttrCopys, progress }: PracticeQuestion): Verdict {
  if (!progress.isConfirm) return 'unanswered'
  const chosen = progress.answer.split(',')
  const isRight = questionAttrCopys.every(
    (option) => chosen.includes(String(option.name)) === (Number(option.isRight) === 1),
  )
  return isRight ? 'right' : 'wrong'
}

/** How many questions went which way. */
export function countsOf(questions: PracticeQuestion[]): Record<Verdict, number> {
  const counts = { right: 0, wrong: 0, unanswered: 0 }
  for (const question of questions) counts[verdictOf(question)] += 1
  return counts
}

/**
 * What the platform has to know: confirmed answers, what belongs into the book of wrong questions, and what was taken out
 * of it.
 */
export function answersOf(questions: PracticeQuestion[]): PracticeAnswer[] {
  return questions
    .filter(({ progress, wasFavorite }) => progress.isConfirm || progress.isFavorite || wasFavorite)
    .map((question) => ({
      originalQuestionId: question.originalQuestionId,
      questionCopyId: question.id,
      answer: question.progress.isConfirm ? question.progress.answer : '',
      isRight: verdictOf(question) === 'right' ? 1 : 0,
      errorRule: question.progress.isFavorite ? 1 : 0,
    }))
}

const isChanged = ({ wasFavorite, progress }: PracticeQuestion): boolean =>
  progress.isFavorite !== wasFavorite

/** The book of wrong questions is another one once the platform has these answers. */
export function changesBook(questions: PracticeQuestion[]): boolean {
  return questions.some(isChanged)
}

/** The platform has these answers. It tells of no hand-in, but the paper, entered anew, shows the book as it is now. */
export function hasTaken({ paper }: PracticeRecord, questions: PracticeQuestion[]): boolean {
  const book = paper.questions.filter(({ isFavorite }) => isFavorite)
  const isInBook = ({ originalQuestionId: id }: PracticeQuestion): boolean =>
    book.some(({ originalQuestionId }) => originalQuestionId === id)
  return questions.filter(isChanged).every((question) => isInBook(question) === question.progress.isFavorite)
}
