import { onScopeDispose, shallowRef, type ShallowRef } from 'vue'
import { hasShell } from '@/commons/plugin'
import { watchSize } from './watchSize'

/** Wide and low: there is room beside the picture, and little below it. */
export const turnedWindow = '(min-width: 560px) and (max-height: 480px)'

/** The learner has turned the phone to see more. A phone with a player of its own has a fixed place for it. */
export function useTurnedPhone(): Readonly<ShallowRef<boolean>> {
  const query = window.matchMedia(turnedWindow)
  const isTurned = shallowRef(false)
  const counts = watchSize()
  const follow = (): void => {
    if (counts(window.innerWidth, window.innerHeight)) isTurned.value = query.matches && !hasShell()
  }
  follow()
  // Not the query's own changes: an unfolded phone can be turned without one.
  window.addEventListener('resize', follow)
  onScopeDispose(() => window.removeEventListener('resize', follow))
  return isTurned
}
