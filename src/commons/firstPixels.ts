/**
 * iPhones tell the page of a finger's very first pixel, which may go anywhere, and scroll from the tenth on. Whoever may
 * stop the scrolling waits for so long before they decide whose movement it is.
 */
export function isUndecided(across: number, down: number): boolean {
  return Math.max(Math.abs(across), Math.abs(down)) < 6
}
