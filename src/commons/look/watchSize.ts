import { isIOS } from '../env'

/** The phone's keyboard may be up. Framed pages have fields, too. */
function isWriting(): boolean {
  return !!document.activeElement?.matches('input, textarea, [contenteditable], iframe')
}

/** iPhones lay their keyboard over the page and push its top out of sight: only the middle can be read. */
export const isPageCovered = (): boolean => isIOS && isWriting()

/**
 * For what goes by the size of the window: tells of each size whether it counts. While somebody writes, the keyboard
 * makes the window lower, and nobody has turned the phone.
 */
export function watchSize(): (width: number, height: number) => boolean {
  let [lastWidth, lastHeight] = [0, 0]
  return (width, height) => {
    if (width === lastWidth && height <= lastHeight && isWriting()) return false
    ;[lastWidth, lastHeight] = [width, height]
    return true
  }
}
