import { onActivated, onDeactivated, onScopeDispose } from 'vue'

const patience = 60_000

/**
 * What a screen shows goes on while the learner is elsewhere: it asks again after another screen, and after the phone
 * has been put aside for a minute.
 */
export function useComeBack(askAgain: () => unknown): void {
  let isShown = true
  let leftAt = Infinity

  onDeactivated(() => (isShown = false))
  onActivated(() => {
    if (!isShown) void askAgain()
    isShown = true
  })

  function follow(): void {
    if (document.hidden) leftAt = Date.now()
    else if (isShown && Date.now() - leftAt > patience) void askAgain()
  }
  document.addEventListener('visibilitychange', follow)
  onScopeDispose(() => document.removeEventListener('visibilitychange', follow))
}
