/** The white around a QR code, in CSS pixels: without four modules of it, scanners don't find its corners. */
export const codeEdge = 24

/** A code that is held up to others is as large as the screen has room for. */
export function codeSide(): number {
  return Math.min(window.innerWidth, window.innerHeight, 420) - 2 * codeEdge
}
