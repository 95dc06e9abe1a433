import { isChromium } from '@/commons/env'

/**
 * For `touchmove`, where a finger moves what the browser doesn't scroll: after a quick swipe, Chrome would take the next
 * tap for the end of a throw, and do nothing. On iPhones, a slider stands still once somebody else has claimed the finger.
 */
export function claimMove(event: TouchEvent): void {
  if (isChromium && event.cancelable) event.preventDefault()
}
