import { onActivated, onDeactivated, onScopeDispose } from 'vue'

const shortAbsence = 60_000

/** A phone that wakes up after a minute may show an old state: the screen then asks the platform again. */
export function useReloadOnReturn(reload: () => unknown): void {
  let isShown = true
  let leftAt = 0
  function follow(): void {
    if (document.hidden) leftAt = Date.now()
    else if (isShown && leftAt && Date.now() - leftAt >= shortAbsence) reload()
  }
  onActivated(() => (isShown = true))
  onDeactivated(() => (isShown = false))
  document.addEventListener('visibilitychange', follow)
  onScopeDispose(() => document.removeEventListener('visibilitychange', follow))
}
