import { onActivated, onBeforeUnmount, onDeactivated } from 'vue'
import { addAccLitener, askForMotion, removeAccLitener } from '@/commons/phone/deviceMotion'
import { hasShell, startPlugin } from '@/commons/plugin'
import type { Orientation } from './tiltedTo'

/** Turns the phone's screen. Some Androids keep it upright, and `answered` hears "por". */
export function turnPhone(to: Orientation, answered?: (answer: string) => void): void {
  const params = { upright: [false, 0], left: [true, 1], right: [true, 2] }[to]
  const isUpright = to === 'upright'
  startPlugin('orientation', {
    androidParams: params,
    iosParams: isUpright ? [false] : params,
    androidSuc: answered,
  })
  // Android forgets that the page makes room for the keyboard, which would then hide what is written.
  if (isUpright) startPlugin('androidInput', { params: ['0'] })
}

/** `follow` hears how far the phone is tilted, as long as the screen is shown; then `standUp` turns it back. */
export function usePhoneTilt(follow: (angle: number) => void, standUp: () => void): void {
  const listen = (): void => {
    if (!hasShell()) return
    addAccLitener(follow)
    // Where no tap has opened it, the next one counts.
    window.addEventListener('click', askForMotion, { capture: true, once: true })
  }
  const end = (): void => {
    window.removeEventListener('click', askForMotion, { capture: true })
    removeAccLitener(follow)
    standUp()
  }
  listen()
  onActivated(listen)
  onDeactivated(end)
  onBeforeUnmount(end)
}
