import { tiltedTo, type Orientation } from '../video/tiltedTo'
import { turnPhone, usePhoneTilt } from '../video/turnPhone'

/** Wide pages read better on a wide screen: while a document is open, the screen turns with the phone. */
export function useTilt(): void {
  let held: Orientation | undefined

  function turn(to: Orientation | undefined): void {
    if (!to || to === held) return
    held = to
    turnPhone(to)
  }
  usePhoneTilt(
    (angle) => turn(isReadingAngle(angle) ? 'upright' : tiltedTo(angle)),
    () => turn('upright'),
  )
}

/** People lean a phone to their side while they read: that is no wish for a wide screen. */
function isReadingAngle(angle: number): boolean {
  return angle > -10 && angle < 30
}
