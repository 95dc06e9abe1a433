import { onScopeDispose, watch } from 'vue'
import { useIsShown } from '../navigation/useIsShown'

/** Everybody waits for the same moment: their phones ask one after the other. */
const spread = 4000

/**
 * For what comes without the learner, such as marks: asks for it again, as long as somebody looks at the screen.
 * `pause` tells after how many milliseconds; undefined: nothing is awaited.
 */
export function useAwaited(pause: () => number | undefined, ask: () => Promise<unknown>): void {
  const isShown = useIsShown()
  const pauseHere = (): number | undefined => (isShown.value ? pause() : undefined)
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOver = false

  function plan(): void {
    clearTimeout(timer)
    const milliseconds = pauseHere()
    if (milliseconds === undefined || isOver) return
    timer = setTimeout(look, milliseconds + Math.random() * spread)
  }
  async function look(): Promise<void> {
    if (!document.hidden) await ask()
    plan()
  }
  watch(pauseHere, plan, { immediate: true })
  onScopeDispose(() => {
    isOver = true
    clearTimeout(timer)
  })
}
