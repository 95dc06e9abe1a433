import { onBeforeUnmount } from 'vue'
import { listenAppStateToggle } from '@/commons/phone/deviceState'

/** A call or another app interrupts what plays; it goes on when the learner is back. */
export function useInterruption(player: {
  isPlaying: () => boolean
  play: () => void
  pause: () => void
}): void {
  let wasPlaying = false
  const endListening = listenAppStateToggle(
    () => {
      if (wasPlaying) player.play()
    },
    () => {
      wasPlaying = player.isPlaying()
      player.pause()
    },
  )
  onBeforeUnmount(endListening)
}
