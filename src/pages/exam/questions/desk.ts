import { inject, provide, type InjectionKey } from 'vue'
import type { AnswerImage } from '@/api/exam'
import type { Uploads } from '@/components/media/useUploads'
import type { MarkProblem } from '@/store/exam/marking'
import type { Paper, Question } from '@/store/exam/paper'

/**
 * What can be done with the questions of a paper. The page around them decides: the same views serve learners who
 * answer or look at their results, and teachers who mark.
 */
export type Desk = AnsweringDesk | ReviewDesk | MarkingDesk

export type AnsweringDesk = {
  mode: 'answering'
  answer: (question: Question, answer: string, images?: AnswerImage[]) => void
  flag: (question: Question) => void
  /** Photos that are on their way to an answer. */
  photosOf: (question: Question) => Uploads
}

export type ReviewDesk = { mode: 'review' } & Pick<Paper, 'showAnswerRule' | 'isOnePage'>

export type MarkingDesk = {
  mode: 'marking'
  mark: (question: Question, points: string) => MarkProblem | undefined
}

const deskKey: InjectionKey<Desk> = Symbol('desk')

export function provideDesk(desk: Desk): void {
  provide(deskKey, desk)
}

export function useDesk(): Desk {
  return inject(deskKey)!
}

/** -1 shows no results, 1 everything with explanations, 2 without them, 3 scores only; others no right options. */
export function shownResults(desk: Desk): Record<'score' | 'answers' | 'options' | 'parsing', boolean> {
  const rule = desk.mode === 'review' ? desk.showAnswerRule : -1
  return {
    score: rule !== -1,
    answers: rule !== -1 && rule !== 3,
    options: rule === 1 || rule === 2,
    parsing: rule === 1,
  }
}
