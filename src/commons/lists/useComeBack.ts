import { onScopeDispose, watch } from 'vue'
import { useIsShown } from '../navigation/useIsShown'

const patience = 60_000

/**
 * What a screen shows goes on while the learner is elsewhere: it asks again after another screen, and after the phone
 * has been put aside for a minute.
 */
export function useComeBack(askAgain: () => unknown): void {
  const isShown = useIsShown()
  let leftAt = Infinity
  watch(isShown, (isShown) => isShown && void askAgain())

  function follow(): void {
    if (document.hidden) leftAt = Date.now()
    else if (isShown.value && Date.now() - leftAt > patience) void askAgain()
  }
  document.addEventListener('visibilitychange', follow)
  onScopeDispose(() => document.removeEventListener('visibilitychange', follow))
}
