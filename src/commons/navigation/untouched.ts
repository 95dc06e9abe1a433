import { isIOS } from '../env'

/** The page itself has heard of a touch. */
let isTouched = false

/** For a touch of which the page hears nothing, such as one on the phone's own player. */
export function noteTouch(): void {
  isTouched = true
}

// Not each tap becomes a click, and neither does a key. A finger that scrolls is no tap.
for (const type of ['pointerup', 'keydown', 'click']) {
  window.addEventListener(type, ({ isTrusted }) => isTrusted && noteTouch(), true)
}

/**
 * Nobody has tapped anything since the page was loaded. Of taps on a framed page, only the browser knows. Not on iPhones:
 * there, each call by the app that shows the page counts as one, and older ones don't tell.
 */
export const isUntouched = (): boolean => !isTouched && (isIOS || !navigator.userActivation?.hasBeenActive)
