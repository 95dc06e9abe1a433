import { liesOnTop } from '@/commons/onTop'

/** At a desk, a page scrolls without being aimed at, and what is said on it can be copied. */
export function listenAtDesk(): void {
  document.addEventListener('wheel', scrollFromBeside, { passive: true })
  document.addEventListener('keydown', scrollWithKeys)
  document.addEventListener('click', leaveMarked, true)
}

/** What moves; nothing while something lies on top of it. */
function shownPage(): HTMLElement | undefined {
  if (liesOnTop()) return
  return [...document.querySelectorAll<HTMLElement>('.page-body, .area, .pages')].find(
    ({ clientHeight, scrollHeight }) => clientHeight && scrollHeight > clientHeight,
  )
}

/** The app is a column in a wide window, and the wheel turns beside it. */
function scrollFromBeside({ target, deltaY, ctrlKey }: WheelEvent): void {
  const isBeside = target === document.body || target === document.documentElement
  const page = isBeside && !ctrlKey && shownPage()
  if (!page) return
  // It learns that somebody scrolls, and doesn't go on to the place of an earlier visit.
  page.dispatchEvent(new WheelEvent('wheel'))
  page.scrollTop += deltaY
}

const scrollKeys = [' ', 'PageDown', 'PageUp', 'ArrowDown', 'ArrowUp', 'Home', 'End']

/** A new screen's heading has the focus, which doesn't scroll. The browser moves whatever has it now. */
function scrollWithKeys({ key, target }: KeyboardEvent): void {
  const hasNoUse = target === document.body || (target instanceof Element && target.matches('h1'))
  const page = hasNoUse && scrollKeys.includes(key) && shownPage()
  if (!page) return
  if (!page.hasAttribute('tabindex')) page.tabIndex = -1
  page.style.outline = 'none'
  page.addEventListener('blur', () => (page.style.outline = ''), { once: true })
  page.focus({ preventScroll: true })
}

/** Whoever lets go after marking a text doesn't open what it stands in. */
function leaveMarked(event: MouseEvent): void {
  const selection = getSelection()
  const target = event.target as Element
  const hasMarked = selection && !selection.isCollapsed && selection.containsNode(target, true)
  if (hasMarked && !target.closest('a, button')) event.stopPropagation()
}
