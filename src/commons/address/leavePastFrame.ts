import { goBack, hasWayBack } from '@/commons/navigation/history'

/**
 * For a screen that shows web pages in a frame: links that are followed there write history entries of their own, and
 * the way back leads past them.
 */
export function leavePastFrame(): () => void {
  const ownEntry = window.history.length
  return () => {
    const pagesTurned = Math.max(0, window.history.length - ownEntry)
    if (!hasWayBack() || !pagesTurned) goBack()
    else window.history.go(-1 - pagesTurned)
  }
}
