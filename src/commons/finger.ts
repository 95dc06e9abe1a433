import { isChromium } from './env'

export type FingerPlace = { x: number; y: number }

/** To be compared with later. Some iPhones use one `Touch` for all events of a finger: a kept one would move along. */
export const fingerPlace = (finger: Touch | undefined): FingerPlace | undefined =>
  finger && { x: finger.clientX, y: finger.clientY }

/**
 * iPhones tell the page of a finger's very first pixel, which may go anywhere, and scroll from the tenth on. Whoever may
 * stop the scrolling waits for so long before they decide whose movement it is.
 */
export function hasHardlyMoved(across: number, down: number): boolean {
  return Math.max(Math.abs(across), Math.abs(down)) < 6
}

/**
 * For `touchmove`, where a finger moves what the browser doesn't scroll: after a quick swipe, Chrome would take the next
 * tap for the end of a throw, and do nothing. On iPhones, a slider stands still once somebody else has claimed the finger.
 */
export function claimMove(event: TouchEvent): void {
  if (isChromium && event.cancelable) event.preventDefault()
}
