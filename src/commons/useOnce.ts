import { computed, shallowReactive, type ComputedRef } from 'vue'

export type Once<Values extends unknown[], Result> = {
  /** Runs the task; while it runs, further calls do nothing and give nothing. */
  run: (...values: Values) => Promise<Result | undefined>
  isRunning: ComputedRef<boolean>
}

/** The button that the learner has just tapped: the task that begins with that tap shows there that it runs. */
let tapped: Element | null = null

window.addEventListener('click', followTap, true)

function followTap({ target }: Event): void {
  // The buttons of a message box serve the next one, too.
  tapped = target instanceof Element ? target.closest('button:not([class*=van-dialog])') : null
  // A form's `submit` comes before that. What comes later, a timer or an answer has begun.
  setTimeout(() => (tapped = null))
}

/**
 * For each button that posts, pays or hands in: however often it is tapped, one request is under way at a time. Until
 * that has ended, the button pulses.
 *
 *     const { run: submit, isRunning } = useOnce(async () => { ... })
 */
export function useOnce<Values extends unknown[], Result>(
  task: (...values: Values) => Promise<Result>,
): Once<Values, Result> {
  const { run, isRunning } = useOnceEach((_: null, ...values: Values) => task(...values), String)
  return { run: (...values) => run(null, ...values), isRunning: computed(() => isRunning(null)) }
}

/**
 * Like `useOnce`, for a button that many rows have: each row has a turn of its own.
 *
 *     const { run: follow, isRunning } = useOnceEach(async (topic: Topic) => { ... }, ({ id }) => id)
 */
export function useOnceEach<Row, Values extends unknown[], Result>(
  task: (row: Row, ...values: Values) => Promise<Result>,
  keyOf: (row: Row) => string,
): { run: (row: Row, ...values: Values) => Promise<Result | undefined>; isRunning: (row: Row) => boolean } {
  const running = shallowReactive(new Set<string>())
  return {
    isRunning: (row) => running.has(keyOf(row)),
    async run(row, ...values) {
      const key = keyOf(row)
      if (running.has(key)) return undefined
      running.add(key)
      const button = tapped
      // Tasks within this one end earlier.
      tapped = null
      button?.setAttribute('aria-busy', 'true')
      try {
        return await task(row, ...values)
      } finally {
        running.delete(key)
        button?.removeAttribute('aria-busy')
      }
    },
  }
}
