import { watch } from 'vue'
import { openedAgain } from './history'
import { useIsShown } from './useIsShown'

/**
 * The learner opens the screen on which they are already: a notification, say, tells of something new there. What asks
 * with `useComeBack` needs no other call.
 */
export function useOpenedAgain(readAnew: () => unknown): void {
  const isShown = useIsShown()
  watch(openedAgain, () => isShown.value && void readAnew())
}
