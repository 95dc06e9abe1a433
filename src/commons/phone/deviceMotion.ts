import { isIOS } from '@/commons/env'
import { hasShell } from '@/commons/plugin'
import { readText, writeText } from '@/commons/storage'

type Report = (angle: number) => void

let hearer: Report | undefined

/** Reports in whole degrees how far the phone is tilted to its side. Whoever comes last is the only one who hears it. */
export function addAccLitener(report: Report): void {
  if (!('DeviceMotionEvent' in window)) return console.info('不支持重力感应')
  hearer = report
  window.addEventListener('devicemotion', tell)
}

const refusedKey = 'app.motionRefused'
let isAsking = false

/**
 * iPhones tell how they are held only once the learner has agreed, and let the page ask within a tap alone: the one that
 * opens what turns with the phone calls this before it waits for anything. Whoever has refused isn't asked again.
 */
export function askForMotion(): void {
  const { DeviceMotionEvent: motion } = window as { DeviceMotionEvent?: { requestPermission?: Ask } }
  if (!motion?.requestPermission || !hasShell() || isAsking || readText(refusedKey)) return
  isAsking = true
  motion
    .requestPermission()
    .then((answer) => answer === 'denied' && writeText(refusedKey, 'true'))
    // No tap has led here.
    .catch((reason: unknown) => console.info(String(reason)))
    .finally(() => (isAsking = false))
}

type Ask = () => Promise<'granted' | 'denied'>

/** Somebody else may have taken over since: they go on. */
export function removeAccLitener(report: Report): void {
  if (hearer !== report) return
  hearer = undefined
  window.removeEventListener('devicemotion', tell)
}

function tell({ accelerationIncludingGravity: gravity }: DeviceMotionEvent): void {
  const angle = tiltAngle(gravity?.x ?? 0, gravity?.z ?? 0, isIOS)
  if (angle !== null) hearer?.(angle)
}

/** Null while the phone lies on its back: its tilt says nothing then. The two platforms count z in opposite directions. */
export function tiltAngle(x: number, z: number, onIOS: boolean): number | null {
  const liesFlat = onIOS ? z <= -5 : z >= 5
  return liesFlat ? null : Math.round((x / 9.81) * -90)
}
