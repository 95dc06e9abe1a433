import { onActivated, onBeforeUnmount, onDeactivated } from 'vue'
import { addAccLitener, removeAccLitener } from '@/commons/phone/deviceMotion'
import { hasShell, startPlugin } from '@/commons/plugin'
import { tiltedTo, type Orientation } from '../video/tiltedTo'

/** Wide pages read better on a wide screen: while a document is open, the screen turns with the phone. */
export function useTilt(): void {
  let held: Orientation | undefined

  function turn(to: Orientation | undefined): void {
    if (!to || to === held) return
    held = to
    const params = { upright: [false, 0], left: [true, 1], right: [true, 2] }[to]
    startPlugin('orientation', { androidParams: params, iosParams: to === 'upright' ? [false] : params })
  }

  function listen(): void {
    if (hasShell()) addAccLitener((angle) => turn(isReadingAngle(angle) ? 'upright' : tiltedTo(angle)))
  }
  function end(): void {
    removeAccLitener()
    turn('upright')
  }

  listen()
  onActivated(listen)
  onDeactivated(end)
  onBeforeUnmount(end)
}

/** People lean a phone to their side while they read: that is no wish for a wide screen. */
function isReadingAngle(angle: number): boolean {
  return angle > -10 && angle < 30
}
