import { computed, onBeforeUnmount, ref, watch, type Ref } from 'vue'
import { useTurnedPhone } from '@/commons/look/useTurnedPhone'
import { useOnTop } from '@/commons/onTop'
import { hasShell, startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { tiltedTo, type Orientation } from './tiltedTo'
import { turnPhone, usePhoneTilt } from './turnPhone'

/** Where the video stands: in its page, on the turned screen, or, as tall as a phone itself, on the upright one. */
type Stand = Orientation | 'tall'
const screenFor = (stand: Stand): Orientation => (stand === 'tall' ? 'upright' : stand)

const isTall = ({ videoHeight, videoWidth }: HTMLVideoElement): boolean => videoHeight > videoWidth

/**
 * Full screen: the video fills the window, and the phone's screen turns with it. It also turns when the learner turns
 * the phone, while `mayTurn`. A film that was taken upright fills the upright screen, however the phone is tilted. A
 * browser hides its own bars. `picture` is what a player of the page shows it with; the phone's own has none, and lies
 * over the whole page.
 */
export function useFullScreen(
  mayTurn: () => boolean,
  picture?: () => HTMLVideoElement | null,
): {
  isFull: Ref<boolean>
  enter: () => void
  leave: () => void
} {
  const stand = ref<Stand>('upright')
  const isFull = computed(() => stand.value !== 'upright')
  let held: Orientation = 'upright'
  const findPlayer = (): Element | null | undefined => picture?.()?.closest('media-controller')

  function turn(to: Stand): void {
    const before = stand.value
    if (to === before) return
    stand.value = to
    findPlayer()?.toggleAttribute('tall', to === 'tall')
    if (!hasShell()) return void turnBrowser(() => stand.value)
    startPlugin('iosFullScreen', { iosParams: isFull.value })
    if (screenFor(to) === screenFor(before)) return
    turnPhone(screenFor(to), (answer) => answer === 'por' && stand.value !== 'tall' && leave())
  }
  /**
   * In another place, a player hides its controls, though the learner has just used them, and the browser takes the
   * focus from it. In full screen, Tab stays within.
   */
  let focused: Element | null = null
  function settle(): void {
    const player = findPlayer()
    if (!player) return
    player.setAttribute('role', isFull.value ? 'dialog' : 'region')
    player.dispatchEvent(new PointerEvent('pointermove', { pointerType: 'mouse' }))
    const place = focused?.isConnected ? focused : player
    if (focused) (place as HTMLElement).focus({ preventScroll: true })
  }
  function noteFocus(): void {
    const { activeElement } = document
    focused = findPlayer()?.contains(activeElement) ? activeElement : null
  }
  watch(isFull, noteFocus, { flush: 'sync' })
  watch(isFull, settle, { flush: 'post' })

  function enter(): void {
    const film = picture?.()
    turn(film && isTall(film) ? 'tall' : 'left')
    // Its size comes with the film, that of a stream on iPhones with a second event.
    if (film && !film.videoHeight) film.addEventListener('resize', decideAgain)
  }
  function decideAgain({ target: film }: Event): void {
    if (isFull.value && isTall(film as HTMLVideoElement)) turn('tall')
  }
  const leave = (): void => turn('upright')

  function followTilt(angle: number): void {
    const now = tiltedTo(angle)
    if (!now || now === held || !mayTurn()) return
    held = now
    if (stand.value !== 'tall') turn(now)
  }
  const followBrowser = (): void => {
    if (!document.fullscreenElement) leave()
  }

  // Upright again, a page that no browser keeps turned would show the video on its side.
  const isTurned = useTurnedPhone()
  watch(isTurned, () => {
    if (!isTurned.value && stand.value !== 'tall' && matchMedia('(orientation: portrait)').matches) leave()
  })

  useOnTop(isFull, leave, { hidesOthers: !picture })
  usePhoneTilt(followTilt, leave)
  document.addEventListener('fullscreenchange', followBrowser)
  onBeforeUnmount(() => document.removeEventListener('fullscreenchange', followBrowser))
  // The question about mobile data stands on the page.
  watch(
    () => root.isWifiNetwork,
    (isWifi) => isWifi || leave(),
  )
  return { isFull, enter, leave }
}

/** Web views that can do neither show the video as large as the window is. */
async function turnBrowser(stand: () => Stand): Promise<void> {
  try {
    const isFull = (): boolean => !!document.fullscreenElement
    if (stand() !== 'upright' && !isFull()) await document.documentElement.requestFullscreen()
    // That takes a moment: what counts by now?
    if (stand() === 'tall') screen.orientation.unlock()
    else if (stand() !== 'upright') await screen.orientation.lock('landscape')
    else if (isFull()) await document.exitFullscreen()
  } catch (refusal) {
    console.info(String(refusal))
  }
}
