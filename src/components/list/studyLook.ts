/** The look of a label by the learner's own state; other states have none. */
const looks: Partial<Record<number, number>> = { 0: 3, 1: 1, 2: 4, 4: 4 }

export function studyLook(finishStatus?: number): number | undefined {
  return looks[finishStatus ?? -1]
}
