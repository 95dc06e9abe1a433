import { onScopeDispose, readonly, shallowRef, watch, watchEffect, type ShallowRef } from 'vue'
import { platformAhead, platformNow } from '@/store/class/platformTime'

/** The longest that a browser's timer can wait. */
const longestWait = 2 ** 31 - 1

/**
 * The platform's time, for what begins and ends while the screen is open. It moves on when the next of these moments
 * comes, and when the phone wakes up; nothing ticks in between.
 */
export function useClassTime(
  moments: () => readonly (number | null | undefined)[],
): Readonly<ShallowRef<number>> {
  const now = shallowRef(platformNow())
  const look = (): void => void (now.value = platformNow())

  watch(platformAhead, look)
  watchEffect((onCleanup) => {
    const next = Math.min(...moments().map((moment) => (moment && moment > now.value ? moment : Infinity)))
    if (next === Infinity) return
    const timer = setTimeout(look, Math.min(next - platformNow(), longestWait))
    onCleanup(() => clearTimeout(timer))
  })
  document.addEventListener('visibilitychange', look)
  onScopeDispose(() => document.removeEventListener('visibilitychange', look))
  return readonly(now) as Readonly<ShallowRef<number>>
}
