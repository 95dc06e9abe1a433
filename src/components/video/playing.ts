import { hasComeBack } from '@/commons/navigation/history'
import { isUntouched } from '@/commons/navigation/untouched'
import { controlDeviceAwake } from '@/commons/phone/deviceState'

/** Since the page was loaded. */
let hasPlayed = false

/** For a player that begins or rests: the phone's screen stays on meanwhile. */
export function notePlaying(isPlaying: boolean): void {
  hasPlayed ||= isPlaying
  controlDeviceAwake(isPlaying)
}

/**
 * Whether a film or sound may begin by itself. Where the phone has dropped the page, it may have been paused hours ago,
 * and waits for a touch. The page hears of none on a locked screen, but then it plays.
 */
export function mayBegin(): boolean {
  return hasPlayed || !hasComeBack() || !isUntouched()
}
