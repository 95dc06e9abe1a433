import { hasJustMarked } from '@/commons/marking'
import { liesOnTop } from '@/commons/onTop'

/** At a desk, a page scrolls without being aimed at, and what is said on it can be copied. */
export function listenAtDesk(): void {
  document.addEventListener('wheel', scrollFromBeside, { passive: true })
  document.addEventListener('keydown', scrollWithKeys)
  document.addEventListener('pointerdown', (event) => (press = event), true)
  document.addEventListener('click', leaveMarked, true)
}

/** What stands in the middle moves; nothing while something lies on top of it. */
function shownPage(): HTMLElement | null {
  const app = document.querySelector('#app')!.getBoundingClientRect()
  let part = liesOnTop()
    ? null
    : document.elementFromPoint(app.left + app.width / 2, app.top + app.height / 2)
  while (part && !scrolls(part)) part = part.parentElement
  return part as HTMLElement | null
}

const scrolls = (part: Element): boolean =>
  part.scrollHeight > part.clientHeight && /auto|scroll/.test(getComputedStyle(part).overflowY)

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
  // Where somebody has clicked, the browser scrolls by itself, and Tab goes on from there: the focus would lead it to the top.
  if (!page || page.contains(press?.target as Node | null)) return
  // No ring, for nobody has chosen it. With Tab, some are reached by themselves, and need one then.
  page.style.outline = 'none'
  if (page.tabIndex < 0) page.tabIndex = -1
  else page.addEventListener('blur', () => (page.style.outline = ''), { once: true })
  page.focus({ preventScroll: true })
}

let press: PointerEvent | undefined

/** A mouse slips a little while it clicks, and marks a letter. A finger marks a word without moving. */
const hasSlipped = ({ clientX, clientY }: MouseEvent): boolean =>
  press?.pointerType === 'mouse' && Math.hypot(clientX - press.clientX, clientY - press.clientY) < 6

/** Whoever lets go after marking a text doesn't open what it stands in. */
function leaveMarked(event: MouseEvent): void {
  if (!hasJustMarked() || hasSlipped(event) || (event.target as Element).closest('a, button')) return
  event.stopPropagation()
}
