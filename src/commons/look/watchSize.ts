/** The phone's keyboard may be up. Framed pages have fields, too. */
function isWriting(): boolean {
  return !!document.activeElement?.matches('input, textarea, [contenteditable], iframe')
}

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
