import type { QuestionAttr } from '@/api/exam'

/** An option without a mark of its own counts as right, as on the platform. */
export function isRightOption({ type }: QuestionAttr): boolean {
  return Number(type ?? 0) === 0
}
