import { fingerPlace, hasHardlyMoved, type FingerPlace } from '@/commons/finger'

/** The kit gives it to the page while it stops fingers. */
const ofOpenSheet = 'van-overflow-hidden'

/**
 * While a sheet is open, the kit stops each finger that would move the page behind it. Of one that draws a list in the
 * sheet, an iPhone's first pixel may go the wrong way: the kit doesn't hear of it, or the list would stand still.
 */
export function letSheetsScroll(): void {
  let start: FingerPlace | undefined
  const hear = { passive: true, capture: true }
  document.addEventListener('touchstart', ({ touches }) => (start = fingerPlace(touches[0])), hear)
  // The kit listens to the document, as others do: what is dragged on a page without a sheet needs the first pixel, too.
  document.body.addEventListener(
    'touchmove',
    (event) => {
      const finger = fingerPlace(event.touches[0])
      if (!start || !finger || !document.body.classList.contains(ofOpenSheet)) return
      if (hasHardlyMoved(finger.x - start.x, finger.y - start.y)) event.stopPropagation()
      else start = undefined
    },
    { passive: true },
  )
}
