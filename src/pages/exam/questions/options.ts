import type { QuestionAttr } from '@/api/exam'

/** "A" for the first option as it stands on the learner's paper. */
export function optionLetter(index: number): string {
  return String.fromCharCode(65 + index)
}

/** An option without a mark of its own counts as right, as on the platform. */
export function isRightOption({ type }: QuestionAttr): boolean {
  return Number(type ?? 0) === 0
}
