import { onDeactivated, onMounted, onUnmounted } from 'vue'
import { traitsOf, type SectionType } from '@/api/course'
import { useStudyStore } from '@/store/course/study'

export type IdleWatch = {
  /** Video or audio plays: from now on the learner should touch the page now and then. */
  start: (sectionType: SectionType) => void
  touched: () => void
  /** Nothing plays. What follows by itself is no sign of the learner: their silence counts on. */
  rest: () => void
  /** It begins anew with the next `start`. */
  stop: () => void
}

/**
 * Calls `whenIdle` once when the page was not touched for as long as the firm allows, while videos and audios were
 * running, one after the other.
 */
export function useIdleWatch(whenIdle: () => void): IdleWatch {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOn = false
  let touchedAt = 0
  let longest = 0

  const touched = (): void => {
    touchedAt = Date.now()
  }
  const rest = (): void => clearTimeout(timer)
  const stop = (): void => {
    rest()
    isOn = false
  }

  function start(sectionType: SectionType): void {
    longest = longestSilence(sectionType)
    if (!longest) return stop()
    if (!isOn) touched()
    isOn = true
    wait()
  }

  function wait(): void {
    rest()
    timer = setTimeout(look, touchedAt + longest + 1 - Date.now())
  }

  function look(): void {
    if (Date.now() - touchedAt <= longest) return wait()
    stop()
    whenIdle()
  }

  // The tap that brings a film's controls back is no click, and a keyboard's is no touch.
  for (const event of ['pointerdown', 'click']) {
    onMounted(() => document.addEventListener(event, touched))
    onUnmounted(() => document.removeEventListener(event, touched))
  }
  onUnmounted(stop)
  onDeactivated(stop)

  return { start, touched, rest, stop }
}

/** Milliseconds; 0 where the firm sets no limit, or none for this type. */
function longestSilence(sectionType: SectionType): number {
  const { appEnableAuti, appAudio, appPauseTime } = useStudyStore().autiConfig
  const { isWatched, plays } = traitsOf({ sectionType })
  const isMeant = isWatched && (plays !== 'sound' || Number(appAudio) === 1)
  const minutes = parseInt(String(appPauseTime), 10)
  return Number(appEnableAuti) === 1 && isMeant && minutes > 0 ? minutes * 60_000 : 0
}
