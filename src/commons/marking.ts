/** What was marked when the finger, or the button of the mouse, went down. */
let markedBefore = ''
const marked = (): string => String(getSelection())

document.addEventListener('pointerdown', () => (markedBefore = marked()), true)

/**
 * Whoever has just marked text, or drawn its ends apart, wants nothing else of this touch or click: iPhones tell the page
 * of it as of any other. What was marked earlier stands in nobody's way.
 */
export function hasJustMarked(): boolean {
  const words = marked()
  return !!words && words !== markedBefore
}
