import { onDeactivated, watch } from 'vue'
import { root } from '@/commons/root'

type Film = { isPlaying: () => boolean; play: () => void; pause: () => void }

/**
 * While a call or another app interrupts the learner, no film plays: what played, or begins meanwhile, goes on when they
 * are back. Gives what the host may do with the film: one that it has paused stays so.
 */
export function useInterruption({ isPlaying, play, pause }: Film): Pick<Film, 'play' | 'pause'> {
  let goesOn = false

  function stay(): void {
    goesOn = false
    pause()
  }
  watch(
    () => !root.isResume && isPlaying(),
    (isUnseen) => {
      if (!isUnseen) return
      pause()
      goesOn = true
    },
    { immediate: true, flush: 'sync' },
  )
  watch(
    () => root.isResume,
    (isBack) => {
      if (!isBack || !goesOn) return
      goesOn = false
      play()
    },
    { flush: 'sync' },
  )
  onDeactivated(() => (goesOn = false))
  return { play, pause: stay }
}
