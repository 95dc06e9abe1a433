import { watch } from 'vue'
import { useIsShown } from '@/commons/navigation/useIsShown'
import { scoreArrivals } from '@/store/competition/juryScore'

/** A judge may be back here before their score has arrived: what the screen shows is asked for again then. */
export function useLateScores(askAgain: () => unknown): void {
  const isShown = useIsShown()
  watch(scoreArrivals, () => isShown.value && askAgain())
}
