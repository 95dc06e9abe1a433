import { commonsStrings } from './i18n'

/** The newest one waits for its sheet: what was put on top before has nothing more to come. */
let awaited: MutationObserver | undefined
/** The topmost stands last. */
const open: SheetFocus[] = []

/** The focus has gone to `target`: what lies on top takes it back. */
export function holdOnTop(target: EventTarget | null): void {
  open[open.length - 1]?.hold(target)
}

const millisecondsToHear = 5000

/**
 * Says a message that stands over the whole page, and returns the role that it takes there. Where a sheet is open,
 * screen readers stay within it: the message is said there, and only there, or some readers would say it twice.
 */
export function sayOnTop(words: string): 'alert' | 'none' {
  const sheet = topmostSheet()
  if (!sheet) return 'alert'
  const line = document.createElement('p')
  line.className = 'for-readers'
  line.setAttribute('role', 'alert')
  // Whoever looks for the words on the page finds them once, where they are seen.
  line.attachShadow({ mode: 'closed' }).textContent = words
  sheet.append(line)
  setTimeout(() => line.remove(), millisecondsToHear)
  return 'none'
}

const topmostSheet = (): HTMLElement | undefined => [...open].reverse().find((focus) => focus.sheet)?.sheet

/** Why a screen ends is said moments before it takes its sheet along. */
function sayElsewhere(sheet: HTMLElement): void {
  if (sheet.isConnected) return
  const lines = sheet.querySelectorAll(':scope > .for-readers[role=alert]')
  ;(topmostSheet() ?? document.body).append(...lines)
}

/**
 * A sheet as keyboards and screen readers meet it, whoever draws it: the focus goes into it and comes back, Tab stays
 * within, it has a name, and the shade behind it has none. This begins before the sheet is drawn: the files of some
 * sheets have yet to come.
 */
export class SheetFocus {
  sheet: HTMLElement | undefined
  private isNamedHere = false
  private readonly opener = document.activeElement as HTMLElement | null
  private readonly arrival: MutationObserver

  constructor() {
    open.push(this)
    awaited?.disconnect()
    awaited = this.arrival = new MutationObserver(() => this.look())
    this.arrival.observe(document.body, {
      childList: true,
      subtree: true,
      attributeFilter: ['class', 'style'],
    })
    // It may stand already: the learner is back at it, or the kit shows the next question in the same box.
    setTimeout(() => this.look())
  }

  /** Its sheet is the one that nobody else holds. */
  private look(): void {
    if (this.sheet || !open.includes(this)) return
    const sheet = shownSheets().find((each) => open.every((focus) => focus.sheet !== each))
    if (sheet) this.enter(sheet)
  }

  private enter(sheet: HTMLElement): void {
    this.arrival.disconnect()
    this.sheet = sheet
    sheet.setAttribute('aria-modal', 'true')
    if (!hasName(sheet)) {
      sheet.setAttribute('aria-label', this.nameOf(sheet))
      this.isNamedHere = true
    }
    sheet.querySelector('.van-popup__close-icon')?.setAttribute('aria-label', commonsStrings.close)
    const shade = sheet.previousElementSibling
    if (shade?.matches('.van-overlay')) {
      shade.setAttribute('aria-hidden', 'true')
      shade.removeAttribute('tabindex')
    }
    if (!sheet.hasAttribute('tabindex')) sheet.tabIndex = -1
    holdOnTop(document.activeElement)
  }

  /** A message box says all that it asks: nobody would hear the rest of it. */
  private nameOf(sheet: HTMLElement): string {
    const question = [...sheet.querySelectorAll('.van-dialog__header, .van-dialog__message')]
    if (question.length)
      return question
        .map((part) => part.textContent)
        .join(' ')
        .trim()
    const title = sheet.querySelector('h1, h2, h3') ?? this.opener
    return title?.getAttribute('aria-label') ?? title?.textContent.trim() ?? ''
  }

  hold(target: EventTarget | null): void {
    if (this.sheet && !this.sheet.contains(target as Node | null)) this.sheet.focus({ preventScroll: true })
  }

  leave(): void {
    open.splice(open.indexOf(this), 1)
    this.arrival.disconnect()
    const isInside = this.sheet?.contains(document.activeElement)
    // A text field would bring the phone's keyboard back.
    if (isInside && !this.opener?.matches(textFields)) this.opener?.focus({ preventScroll: true })
    // The kit shows the next question in the same box.
    if (this.isNamedHere) this.sheet?.removeAttribute('aria-label')
    // While it fades away, messages are said outside of it again.
    this.sheet?.removeAttribute('aria-modal')
    if (this.sheet) setTimeout(sayElsewhere, 0, this.sheet)
    this.sheet = undefined
  }
}

const textFields = 'input:not([type=radio]):not([type=checkbox]), textarea, [contenteditable]'

/** The kit writes a box's title where the id of one belongs. */
function hasName(sheet: HTMLElement): boolean {
  const titleId = sheet.getAttribute('aria-labelledby')
  return sheet.hasAttribute('aria-label') || (!!titleId && !!document.getElementById(titleId))
}

function shownSheets(): HTMLElement[] {
  const sheets = [...document.querySelectorAll<HTMLElement>('[role=dialog]:not([class*=-leave-active])')]
  return sheets.filter((sheet) => sheet.getClientRects().length > 0)
}
