import { fingerPlace, hasHardlyMoved, type FingerPlace } from '@/commons/finger'

/**
 * While a sheet is open, the kit stops each finger that would move the page behind it. Of one that draws a list in the
 * sheet, an iPhone's first pixel may go the wrong way: the kit doesn't hear of it, or the list would stand still.
 */
export function letSheetsScroll(): void {
  let start: FingerPlace | undefined
  const hear = { passive: true, capture: true }
  document.addEventListener('touchstart', ({ touches }) => (start = fingerPlace(touches[0])), hear)
  // The kit listens to the document.
  document.body.addEventListener(
    'touchmove',
    (event) => {
      const finger = fingerPlace(event.touches[0])
      if (!start || !finger) return
      if (hasHardlyMoved(finger.x - start.x, finger.y - start.y)) event.stopPropagation()
      else start = undefined
    },
    { passive: true },
  )
}
