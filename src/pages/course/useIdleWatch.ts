import { onDeactivated, onMounted, onUnmounted } from 'vue'
import { traitsOf, type SectionType } from '@/api/course'
import { useStudyStore } from '@/store/course/study'

export type IdleWatch = {
  /** Video or audio plays: from now on the learner should touch the page now and then. */
  start: (sectionType: SectionType) => void
  touched: () => void
  stop: () => void
}

/**
 * Calls `whenIdle` once when the page was not touched for as long as the firm allows, while a video or audio was
 * running. It begins anew with the next `start`.
 */
export function useIdleWatch(whenIdle: () => void): IdleWatch {
  let timer: ReturnType<typeof setTimeout> | undefined
  let touchedAt = 0
  let longest = 0

  const touched = (): void => {
    touchedAt = Date.now()
  }
  const stop = (): void => {
    clearTimeout(timer)
    timer = undefined
  }

  function start(sectionType: SectionType): void {
    if (timer) return
    longest = longestSilence(sectionType)
    if (!longest) return
    touched()
    timer = setTimeout(look, longest + 1)
  }

  function look(): void {
    const left = longest - (Date.now() - touchedAt)
    if (left >= 0) {
      timer = setTimeout(look, left + 1)
      return
    }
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

  return { start, touched, stop }
}

/** Milliseconds; 0 where the firm sets no limit, or none for this type. */
function longestSilence(sectionType: SectionType): number {
  const { appEnableAuti, appAudio, appPauseTime } = useStudyStore().autiConfig
  const { isWatched, plays } = traitsOf({ sectionType })
  const isMeant = isWatched && (plays !== 'sound' || Number(appAudio) === 1)
  const minutes = parseInt(String(appPauseTime), 10)
  return Number(appEnableAuti) === 1 && isMeant && minutes > 0 ? minutes * 60_000 : 0
}
