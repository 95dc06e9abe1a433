import { onBeforeUnmount, onDeactivated, reactive, toRef, toRefs, watch, type EmitFn } from 'vue'
import { useIsShown } from '@/commons/navigation/useIsShown'
import { isHeldBack, letLoad } from '@/commons/phone/letLoad'
import { startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { connectSource } from './connectSource'
import { useKeptChoices } from './keptChoices'
import type { MediaEvents } from './playerOptions'
import { mayBegin, notePlaying } from './playing'

type Options = {
  /** Address of the file. While it is empty nothing loads, and the place is kept. */
  src: () => string
  /** Second at which the learner stopped. */
  start: number
  autoplay: boolean
}

/** So a browser refuses to play by itself; an iPhone that saves power, also without sound. */
const wantsTap = 'NotAllowedError'

type Tell = EmitFn<{ [Event in keyof MediaEvents]: (...details: MediaEvents[Event]) => void }>

export type Media = {
  readonly isPlaying: boolean
  /** It plays, or will as soon as it can: nothing but the learner, or a call, ends that. */
  readonly wantsToPlay: boolean
  /** The file, or its next part, is on its way. */
  readonly isWaiting: boolean
  readonly hasFailed: boolean
  readonly speed: number
  /** Second at which it stands, or will begin. */
  readonly place: number
  /**
   * Takes the element that plays, from when the component is mounted until it goes. Where one is left from the last
   * player of the same host, that stands in its place since, and is given back.
   */
  attach: <Element extends HTMLMediaElement>(element: Element) => Element
  play: () => void
  pause: () => void
  seek: (second: number) => void
  setSpeed: (speed: number) => void
}

/**
 * Plays a file on a video or audio element and tells the host what happens. It begins where the learner stopped, and
 * keeps the place through another definition, a lost network and a new try.
 */
export function useMedia({ src, start, autoplay }: Options, tell: Tell): Media {
  const state = reactive({
    isPlaying: false,
    wantsToPlay: autoplay && mayBegin(),
    isWaiting: false,
    hasFailed: false,
    place: start,
  })
  const chosen = useKeptChoices()
  let element: HTMLMediaElement | undefined
  let disconnect = (): void => undefined
  /** Until the file stands at `place`, the element's own position says nothing. */
  let isInPlace = false
  const isShown = useIsShown()

  const reactions: Partial<Record<keyof HTMLMediaElementEventMap, () => void>> = {
    loadedmetadata: goToPlace,
    canplay: arrive,
    play: begin,
    playing: move,
    timeupdate: move,
    seeked: move,
    waiting: () => {
      move()
      state.isWaiting = true
    },
    pause: () => {
      // A file that breaks off is paused by the browser: it goes on with the network.
      state.wantsToPlay &&= state.hasFailed
      rest()
    },
    ended: () => tell('ended'),
    error: fail,
    volumechange: tellVolume,
  }

  function attach<Element extends HTMLMediaElement>(given: Element): Element {
    const player = inPlaceOf(given, chosen.element)
    element = player
    chosen.element = undefined
    element.muted = chosen.isMuted
    for (const [event, react] of Object.entries(reactions)) element.addEventListener(event, react)
    watch(src, change, { immediate: true })
    return player
  }

  function change(_: string, before?: string): void {
    // The question about mobile data has gone by itself: a sound would begin in the learner's pocket.
    if (before === '' && !root.isResume) state.wantsToPlay = false
    load()
  }

  function load(): void {
    if (!element) return
    rest()
    disconnect()
    isInPlace = false
    state.hasFailed = false
    state.isWaiting = !!src()
    disconnect = src() ? connectSource(element, src(), fail) : () => undefined
    setSpeed(chosen.speed)
    if (isHeldBack(element)) state.wantsToPlay &&= letLoad(element)
  }

  function goToPlace(): void {
    if (!element) return
    // Watched to its end before, it begins anew.
    if (Math.floor(state.place) >= (Math.floor(element.duration) || 0)) state.place = 0
    // A jump takes the poster away, even one to the beginning.
    if (state.place > 0) element.currentTime = state.place
    // Behind another screen, nobody would know where the sound comes from, nor wants it after a while.
    state.wantsToPlay &&= isShown.value
    if (state.wantsToPlay) play()
  }

  /** Some phones forget a place that was set before there was anything to play. Once: the learner may move on. */
  function arrive(): void {
    state.isWaiting = false
    if (!element || isInPlace) return
    isInPlace = true
    if (Math.abs(element.currentTime - state.place) > 1) element.currentTime = state.place
  }

  function begin(): void {
    state.wantsToPlay = true
    // Elements say so without a file, too.
    if (!src()) return
    state.isPlaying = true
    notePlaying(true)
    tell('playing')
  }

  function move(): void {
    if (!element || !isInPlace) return
    state.isWaiting = false
    state.place = element.currentTime
    tell('moved', state.place, element.duration || 0)
  }

  function rest(): void {
    if (!state.isPlaying) return
    state.isPlaying = false
    notePlaying(false)
    tell('paused')
  }

  function fail(): void {
    rest()
    state.isWaiting = false
    state.hasFailed = true
    // Who has paused it misses nothing in a tunnel.
    if (root.isConnectNetwork || state.wantsToPlay) tell('failed')
  }

  function play(): void {
    state.wantsToPlay = true
    // An element that waits for its file would later begin by itself, also in the learner's pocket, and not say so.
    if (!src()) return
    if (state.hasFailed) return load()
    // What else hinders it, a broken file or another one in its place, tells by its own event.
    element?.play().catch(({ name }: DOMException) => {
      if (name === wantsTap) state.wantsToPlay &&= letLoad(element!)
    })
  }

  function pause(): void {
    // Also where the film still waits for a network: it would begin in the learner's pocket later.
    state.wantsToPlay = false
    element?.pause()
  }

  function seek(second: number): void {
    state.place = second
    if (element) element.currentTime = second
  }

  function setSpeed(speed: number): void {
    chosen.speed = speed
    // A new file begins at the default speed.
    if (element) element.defaultPlaybackRate = element.playbackRate = speed
  }

  function tellVolume(): void {
    if (!element) return
    chosen.isMuted = element.muted
    startPlugin('iosVolumeChange', { iosParams: element.muted ? 0 : element.volume })
  }

  whenBackOnline(() => (state.hasFailed || state.isWaiting) && load())
  onDeactivated(pause)
  onBeforeUnmount(() => {
    rest()
    disconnect()
    for (const [event, react] of Object.entries(reactions)) element?.removeEventListener(event, react)
    chosen.element = element
  })

  return reactive({ ...toRefs(state), speed: toRef(chosen, 'speed'), attach, play, pause, seek, setSpeed })
}

/**
 * iPhones let a film or sound begin by itself only on an element that the learner has started before, or within a second
 * of the last one's end: on a slow network, the next one comes later.
 */
function inPlaceOf<Element extends HTMLMediaElement>(given: Element, last?: HTMLMediaElement): Element {
  if (!last || last.tagName !== given.tagName) return given
  for (const name of last.getAttributeNames()) last.removeAttribute(name)
  for (const { name, value } of given.attributes) last.setAttribute(name, value)
  given.replaceWith(last)
  return last as Element
}
