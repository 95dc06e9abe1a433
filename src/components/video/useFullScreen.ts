import { computed, onActivated, onBeforeUnmount, onDeactivated, ref, watch, type Ref } from 'vue'
import { addAccLitener, removeAccLitener } from '@/commons/phone/deviceMotion'
import { useOnTop } from '@/commons/onTop'
import { hasShell, startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { tiltedTo, type Orientation } from './tiltedTo'

/**
 * Full screen: the video fills the window, and the phone's screen turns with it. It also turns when the learner turns
 * the phone, while `mayTurn`. A browser hides its own bars. `picture` is what a player of the page shows it with; the
 * phone's own has none, and lies over the whole page.
 */
export function useFullScreen(
  mayTurn: () => boolean,
  picture?: () => Element | null,
): {
  isFull: Ref<boolean>
  enter: () => void
  leave: () => void
} {
  const orientation = ref<Orientation>('upright')
  const isFull = computed(() => orientation.value !== 'upright')
  let held: Orientation = 'upright'

  function turn(to: Orientation): void {
    if (to === orientation.value) return
    orientation.value = to
    if (hasShell()) turnPhone(to)
    else turnBrowser(isFull.value)
  }
  /**
   * In another place, a player hides its controls, though the learner has just used them, and the browser takes the
   * focus from it. In full screen, Tab stays within.
   */
  let focused: Element | null = null
  function settle(): void {
    const player = picture?.()?.closest('media-controller')
    if (!player) return
    player.setAttribute('role', isFull.value ? 'dialog' : 'region')
    player.dispatchEvent(new PointerEvent('pointermove', { pointerType: 'mouse' }))
    const place = focused?.isConnected ? focused : player
    if (focused) (place as HTMLElement).focus({ preventScroll: true })
  }
  function noteFocus(): void {
    const { activeElement } = document
    focused = picture?.()?.closest('media-controller')?.contains(activeElement) ? activeElement : null
  }
  watch(isFull, noteFocus, { flush: 'sync' })
  watch(isFull, settle, { flush: 'post' })

  const enter = (): void => turn('left')
  const leave = (): void => turn('upright')

  function turnPhone(to: Orientation): void {
    const params = { upright: [false, 0], left: [true, 1], right: [true, 2] }[to]
    const staysUpright = (answer: string): void => {
      if (answer === 'por') leave()
    }
    startPlugin('iosFullScreen', { iosParams: isFull.value })
    startPlugin('orientation', {
      androidParams: params,
      iosParams: isFull.value ? params : [false],
      androidSuc: staysUpright,
    })
  }

  function followTilt(angle: number): void {
    const now = tiltedTo(angle)
    if (!now || now === held || !mayTurn()) return
    held = now
    turn(now)
  }
  const listen = (): void => {
    if (hasShell()) addAccLitener(followTilt)
  }
  const followBrowser = (): void => {
    if (!document.fullscreenElement) leave()
  }
  const end = (): void => {
    removeAccLitener()
    leave()
  }

  useOnTop(isFull, leave, { hidesOthers: !picture })
  listen()
  onActivated(listen)
  onDeactivated(end)
  document.addEventListener('fullscreenchange', followBrowser)
  onBeforeUnmount(() => {
    end()
    document.removeEventListener('fullscreenchange', followBrowser)
  })
  // The question about mobile data stands on the page.
  watch(
    () => root.isWifiNetwork,
    (isWifi) => isWifi || leave(),
  )
  return { isFull, enter, leave }
}

/** Web views that can do neither show the video as large as the window is. */
function turnBrowser(isFull: boolean): void {
  const refused = (reason: unknown): void => console.info(String(reason))
  if (!isFull) {
    if (document.fullscreenElement) document.exitFullscreen().catch(refused)
    return
  }
  const turned = async (): Promise<void> => {
    await document.documentElement.requestFullscreen()
    await screen.orientation.lock('landscape')
  }
  turned().catch(refused)
}
