import { computed, shallowRef, type ComputedRef } from 'vue'

export type Once<Values extends unknown[], Result> = {
  /** Runs the task; while it runs, further calls do nothing and give nothing. */
  run: (...values: Values) => Promise<Result | undefined>
  isRunning: ComputedRef<boolean>
}

/**
 * For each button that posts, pays or hands in: however often it is tapped, one request is under way at a time.
 *
 *     const { run: submit, isRunning } = useOnce(async () => { ... })
 */
export function useOnce<Values extends unknown[], Result>(
  task: (...values: Values) => Promise<Result>,
): Once<Values, Result> {
  const isRunning = shallowRef(false)
  return {
    isRunning: computed(() => isRunning.value),
    async run(...values) {
      if (isRunning.value) return undefined
      isRunning.value = true
      try {
        return await task(...values)
      } finally {
        isRunning.value = false
      }
    },
  }
}
