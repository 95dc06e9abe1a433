import { onActivated, onDeactivated, watch } from 'vue'
import { scoreArrivals } from '@/store/competition/juryScore'

/** A judge may be back here before their score has arrived: what the screen shows is asked for again then. */
export function useLateScores(askAgain: () => unknown): void {
  let isShown = true
  onActivated(() => (isShown = true))
  onDeactivated(() => (isShown = false))
  watch(scoreArrivals, () => isShown && askAgain())
}
