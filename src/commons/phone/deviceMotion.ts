import { isIOS } from '@/commons/env'

let listener: ((event: DeviceMotionEvent) => void) | undefined

/** Reports in whole degrees how far the phone is tilted to its side. There is one listener at a time. */
export function addAccLitener(report: (angle: number) => void): void {
  removeAccLitener()
  if (!('DeviceMotionEvent' in window)) return console.info('不支持重力感应')

  listener = ({ accelerationIncludingGravity: gravity }) => {
    const angle = tiltAngle(gravity?.x ?? 0, gravity?.z ?? 0, isIOS)
    if (angle !== null) report(angle)
  }
  window.addEventListener('devicemotion', listener)
}

export function removeAccLitener(): void {
  if (listener) window.removeEventListener('devicemotion', listener)
  listener = undefined
}

/** Null while the phone lies on its back: its tilt says nothing then. The two platforms count z in opposite directions. */
export function tiltAngle(x: number, z: number, onIOS: boolean): number | null {
  const liesFlat = onIOS ? z <= -5 : z >= 5
  return liesFlat ? null : Math.round((x / 9.81) * -90)
}
