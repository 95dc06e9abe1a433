import { isMarked } from '@/store/exam/marking'
import { isAnswered, type Question } from '@/store/exam/paper'
import type { Desk } from './desk'

/** Nothing is left to do here: answered, or marked where a teacher marks. */
export function isDone(question: Question, { mode }: Desk): boolean {
  return mode === 'marking' ? isMarked(question) : isAnswered(question)
}
