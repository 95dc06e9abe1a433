import type { WritableComputedRef } from 'vue'
import type { Play } from '@/api/game'
import { useDraft } from '@/commons/drafts/useDraft'
import type { Mark } from './usePlay'

/** A play as a lapsed session has closed it. */
export type ClosedPlay = Play & {
  /** The place of the question, from 0, and how those before it went. */
  at: number
  marks: Mark[]
  choice: string
  errorCount: number
  /** The choice had been sent, and was refused. */
  isAnswered: boolean
}

/** Waits for the way back from the sign-in. Each learner on the phone has their own. */
export function useClosedPlay(): WritableComputedRef<ClosedPlay | null> {
  return useDraft<ClosedPlay | null>('closed play', null)
}
