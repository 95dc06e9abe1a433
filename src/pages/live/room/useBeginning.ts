import { onScopeDispose, watch } from 'vue'
import type { GenseeInfo } from '@/api/live'
import { ownId } from '@/commons/root'
import { platformNow, readPlatformClock } from '@/commons/time/platformClock'
import { roughly } from '@/commons/time/wait'

const minute = 60_000
/** Lecturers begin early, and phones are set wrong. */
const early = 10 * minute
/** Once its time has come, everybody waits for it: soon at first, for most begin punctually. */
const firstPause = 8000
const pause = 20_000
/** Timers run for no longer than some weeks. */
const longest = 86_400_000

function untilNextLook(left: number): number {
  if (left > early) return left - early + roughly(minute)
  return left > 0 ? Math.min(roughly(minute), left + roughly(firstPause)) : roughly(pause)
}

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
    timer = setTimeout(lookAgain, Math.min(untilNextLook(left), longest))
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
  onScopeDispose(() => {
    isOver = true
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', lookAgain)
  })
}
