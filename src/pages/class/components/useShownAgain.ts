import { onActivated, onDeactivated, onScopeDispose } from 'vue'

const longAway = 60_000

/** Looks again at what may have changed: somebody comes back to the screen, or takes up the phone after a minute. */
export function useShownAgain(look: () => unknown): void {
  let isAside = false
  let hiddenAt = Infinity

  onDeactivated(() => (isAside = true))
  onActivated(() => {
    if (isAside) look()
    isAside = false
  })

  function follow(): void {
    if (document.visibilityState === 'hidden') hiddenAt = Date.now()
    else if (!isAside && Date.now() - hiddenAt > longAway) look()
  }
  document.addEventListener('visibilitychange', follow)
  onScopeDispose(() => document.removeEventListener('visibilitychange', follow))
}
