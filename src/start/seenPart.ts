/**
 * iPhones lay the keyboard over the page, and push the page up. What stands on top of it keeps in sight by the edges of
 * the part that can be seen, `--seen-top` and `--seen-bottom`, as messages do. Both are measured from the page's top.
 */
export function followSeenPart(): void {
  const view = window.visualViewport
  if (!view) return
  const { style } = document.documentElement

  function follow(): void {
    const { offsetTop, height } = view!
    // Once the keyboard has gone, some iPhones still tell how far it had pushed the page.
    const top = Math.max(0, Math.min(offsetTop, document.documentElement.clientHeight - height))
    style.setProperty('--seen-top', `${top}px`)
    style.setProperty('--seen-bottom', `${top + height}px`)
  }
  view.addEventListener('resize', follow)
  view.addEventListener('scroll', follow)
}
