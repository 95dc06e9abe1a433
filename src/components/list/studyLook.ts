import { toneOfState, type FactStatus } from './factCard'

/** The look of a label by the learner's own state; other states have none. */
const looks: Partial<Record<number, number>> = { 0: 3, 1: 1, 2: 4, 4: 4 }

export function studyLook(finishStatus?: number): number | undefined {
  return looks[finishStatus ?? -1]
}

/** Where the state is no more than a coloured word. */
export function studyTone(finishStatus?: number): FactStatus['tone'] {
  const look = studyLook(finishStatus)
  return toneOfState[look === 1 ? 'underWay' : look === 4 ? 'finished' : 'notBegun']
}
