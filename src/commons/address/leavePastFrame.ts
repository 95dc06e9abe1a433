import { goBack, hasWayBack } from '@/commons/navigation/history'

/**
 * For a screen that shows web pages in a frame: links that are followed there write history entries of their own. Where
 * a browser can't tell them from the screen behind, the way back leads past as many as have come.
 */
export function leavePastFrame(): () => void {
  const ownEntry = window.history.length
  return () => {
    const pagesTurned = Math.max(0, window.history.length - ownEntry)
    if (!hasWayBack() || !pagesTurned || window.navigation?.canGoBack) goBack()
    else window.history.go(-1 - pagesTurned)
  }
}
