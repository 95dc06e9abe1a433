import { onBeforeUnmount, reactive, watch } from 'vue'
import { asLive, connectSource } from '@/components/video/connectSource'

export type LiveStream = {
  readonly isPlaying: boolean
  /** The browser wants a tap before it plays with sound. */
  readonly needsTap: boolean
  /** Nothing has come for a while; it is being tried again. */
  readonly hasNoVideo: boolean
  attach: (element: HTMLVideoElement) => void
  /** Inside a tap, before anything is waited for. */
  play: () => void
  /** Asks for the stream anew, at once. */
  reload: () => void
  /** Resolves when all that has arrived has been seen. */
  lastWords: () => Promise<void>
}

/** Seconds without a picture after which the learner is told. */
const patience = 10
const pauses = [1, 2, 4]
const longPause = 30
/** As far behind what the camera sends as the stream begins. */
const secondsBehind = 6
const longestLastWords = 15_000

/**
 * Plays a broadcast on one video element, always at its live end, and comes back by itself: after a break, a lost network
 * or another app. `src` is empty while there is nothing to play; `ended` hears that no more will come.
 */
export function useLiveStream(src: () => string, ended: () => void): LiveStream {
  const state = reactive({ isPlaying: false, needsTap: false, hasNoVideo: false })
  let element: HTMLVideoElement | undefined
  let disconnect = (): void => undefined
  let tries = 0
  let isWanted = true
  let nextTry: ReturnType<typeof setTimeout> | undefined
  let noPicture: ReturnType<typeof setTimeout> | undefined

  function attach(given: HTMLVideoElement): void {
    element = given
    const reactions: Partial<Record<keyof HTMLMediaElementEventMap, () => void>> = {
      play: () => {
        isWanted = true
        goToLiveEnd()
      },
      playing: () => {
        tries = 0
        clearTimeout(noPicture)
        Object.assign(state, { isPlaying: true, needsTap: false, hasNoVideo: false })
      },
      waiting: expectPicture,
      pause: () => {
        state.isPlaying = false
        // The learner paused it; a hidden page is paused by the phone.
        if (!document.hidden && !element?.ended) isWanted = false
        clearTimeout(noPicture)
      },
      ended,
      error: tryAgain,
    }
    for (const [event, react] of Object.entries(reactions)) element.addEventListener(event, react)
    reload()
  }

  function reload(): void {
    clearTimeout(nextTry)
    clearTimeout(noPicture)
    disconnect()
    disconnect = () => undefined
    if (!element || !src()) return
    disconnect = connectSource(element, src(), tryAgain, asLive)
    if (isWanted) play()
  }

  function play(): void {
    if (!element || !src()) return
    isWanted = true
    expectPicture()
    element.play().catch((refusal: unknown) => {
      if ((refusal as Error).name !== 'NotAllowedError') return
      clearTimeout(noPicture)
      state.needsTap = true
    })
  }

  function expectPicture(): void {
    clearTimeout(noPicture)
    noPicture = setTimeout(tryAgain, patience * 1000)
  }

  /** Sooner at first, then with patience; a page that nobody sees waits until it is seen. */
  function tryAgain(): void {
    clearTimeout(nextTry)
    clearTimeout(noPicture)
    if (!src()) return
    state.hasNoVideo = true
    const pause = pauses[tries++] ?? longPause
    if (!document.hidden) nextTry = setTimeout(reload, pause * 1000)
  }

  function goToLiveEnd(): void {
    if (!element?.seekable.length) return
    const end = element.seekable.end(element.seekable.length - 1)
    if (Number.isFinite(end) && end - element.currentTime > 2 * secondsBehind)
      element.currentTime = end - secondsBehind
  }

  function comeBack(): void {
    if (document.hidden || !isWanted) return
    tries = 0
    if (state.hasNoVideo) reload()
    else {
      goToLiveEnd()
      play()
    }
  }

  function lastWords(): Promise<void> {
    const video = element
    if (!video || video.paused || state.hasNoVideo) return Promise.resolve()
    return new Promise((resolve) => {
      for (const event of ['ended', 'waiting', 'pause', 'error'])
        video.addEventListener(event, () => resolve(), { once: true })
      setTimeout(resolve, longestLastWords)
    })
  }

  document.addEventListener('visibilitychange', comeBack)
  window.addEventListener('online', comeBack)
  watch(src, () => {
    tries = 0
    state.hasNoVideo = false
    reload()
  })
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', comeBack)
    window.removeEventListener('online', comeBack)
    clearTimeout(nextTry)
    clearTimeout(noPicture)
    disconnect()
  })

  return Object.assign(state, { attach, play, reload, lastWords })
}
