import { onBeforeUnmount, watch } from 'vue'
import type { GenseeInfo } from '@/api/live'
import { ownId } from '@/commons/root'
import { platformNow, readPlatformClock } from '@/commons/time/platformClock'

const minute = 60_000
/** Lecturers begin early, and phones are set wrong. */
const early = 10 * minute
/** Once its time has come, everybody waits for it. */
const pause = 20_000
/** Timers run for no longer than some weeks. */
const longest = 86_400_000

/** Learners wait in the room for a broadcast to begin: around its time it is asked for anew, until it is on air. */
export function useBeginning(liveOf: () => GenseeInfo | undefined, reload: () => Promise<unknown>): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOver = false

  function untilStart(): number {
    const { status, startTime } = liveOf() ?? {}
    return status === 1 && startTime ? startTime - platformNow() : Infinity
  }
  function wait(): void {
    clearTimeout(timer)
    const left = untilStart()
    if (left === Infinity || isOver) return
    const next = left > early ? left - early : left > 0 ? minute : pause
    timer = setTimeout(lookAgain, Math.min(next, longest))
  }
  async function lookAgain(): Promise<void> {
    if (document.hidden) return
    clearTimeout(timer)
    if (untilStart() <= early) await reload()
    wait()
  }

  watch(liveOf, wait, { immediate: true })
  // Visitors have no session to ask with.
  if (ownId()) void readPlatformClock().then(wait)
  document.addEventListener('visibilitychange', lookAgain)
  onBeforeUnmount(() => {
    isOver = true
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', lookAgain)
  })
}
