import { onBeforeUnmount } from 'vue'
import { roughly } from '@/commons/time/wait'
import { waitForNetwork } from '@/commons/whenBackOnline'

/** Seconds until the next try. */
const pauses = [1, 2, 4, 10]
const longPause = 30

/**
 * Does what a room can't be without, again and again until it works: a bad network comes and goes. `failed` hears of each
 * failure; where it gives true, another try won't help, and the promise rejects. Nothing follows once the learner has left.
 */
export type UntilDone = <Result>(
  task: () => Promise<Result>,
  failed: (failure: unknown) => boolean,
) => Promise<Result>

export function useUntilDone(): UntilDone {
  let isOver = false
  onBeforeUnmount(() => (isOver = true))
  const never = new Promise<never>(() => undefined)

  return async (task, failed) => {
    for (let tries = 0; ; tries++) {
      try {
        const result = await task()
        return isOver ? await never : result
      } catch (failure) {
        if (isOver) await never
        if (failed(failure)) throw failure
        console.warn(String(failure))
      }
      await waitForNetwork(roughly((pauses[tries] ?? longPause) * 1000))
      if (isOver) await never
    }
  }
}
