import { onBeforeUnmount, watch } from 'vue'
import type { GenseeInfo } from '@/api/live'

const pause = 20_000
/** Timers run for no longer than some weeks. */
const longest = 86_400_000

/** Learners wait in the room for a broadcast to begin: from its time on it is asked for anew, until it is on air. */
export function useBeginning(liveOf: () => GenseeInfo | undefined, reload: () => Promise<unknown>): void {
  let timer: ReturnType<typeof setTimeout> | undefined

  function wait(): void {
    clearTimeout(timer)
    const { status, startTime } = liveOf() ?? {}
    if (status !== 1 || !startTime) return
    const untilStart = startTime - Date.now()
    timer = setTimeout(lookAgain, untilStart > 0 ? Math.min(untilStart, longest) : pause)
  }
  async function lookAgain(): Promise<void> {
    const isTime = (liveOf()?.startTime ?? 0) <= Date.now()
    if (isTime && !document.hidden) await reload()
    wait()
  }

  watch(liveOf, wait, { immediate: true })
  onBeforeUnmount(() => clearTimeout(timer))
}
