import { onScopeDispose } from 'vue'

const holdMilliseconds = 500
const repeatMilliseconds = 100

type Step = 1 | -1
export type HeldSteps = {
  /** Listeners for the button that steps in one direction. */
  on: (
    by: Step,
  ) => Record<'pointerdown' | 'pointerup' | 'pointercancel' | 'pointerleave' | 'click', () => void>
}

/** A tap makes one step, a held button goes on. What ends a touch otherwise (a scroll, a call) makes none. */
export function useHeldSteps(step: (by: Step) => void): HeldSteps {
  let hold: ReturnType<typeof setTimeout> | undefined
  let repeat: ReturnType<typeof setInterval> | undefined
  /**
   * A touch is answered when it begins, so the click that ends it does nothing. Clicks from keys and screen readers
   * come without a touch.
   */
  let wasTouched = false

  function stop(): void {
    clearTimeout(hold)
    clearInterval(repeat)
    hold = undefined
  }
  function press(by: Step): void {
    stop()
    wasTouched = true
    hold = setTimeout(() => {
      hold = undefined
      repeat = setInterval(() => step(by), repeatMilliseconds)
    }, holdMilliseconds)
  }
  function release(by: Step): void {
    const isTap = hold !== undefined
    stop()
    if (isTap) step(by)
  }
  function click(by: Step): void {
    if (!wasTouched) step(by)
    wasTouched = false
  }

  const stopHidden = (): void => void (document.hidden && stop())
  document.addEventListener('visibilitychange', stopHidden)
  onScopeDispose(() => {
    stop()
    document.removeEventListener('visibilitychange', stopHidden)
  })

  return {
    on: (by) => ({
      pointerdown: () => press(by),
      pointerup: () => release(by),
      pointercancel: stop,
      pointerleave: stop,
      click: () => click(by),
    }),
  }
}
