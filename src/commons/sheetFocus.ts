import { nextTick } from 'vue'
import { commonsStrings } from './i18n'

/**
 * A sheet as keyboards and screen readers meet it, whoever draws it: the focus goes into it and comes back, Tab stays
 * within, it has a name, and the shade behind it has none. Begins before the sheet is drawn.
 */
export class SheetFocus {
  private sheet: HTMLElement | undefined
  private readonly opener = document.activeElement as HTMLElement | null

  constructor() {
    const before = shownSheets()
    void nextTick(() => this.enter(shownSheets().find((sheet) => !before.includes(sheet))))
  }

  private enter(sheet: HTMLElement | undefined): void {
    if (!sheet) return
    this.sheet = sheet
    sheet.setAttribute('aria-modal', 'true')
    if (!sheet.hasAttribute('aria-label') && !sheet.hasAttribute('aria-labelledby')) {
      const title = sheet.querySelector('h1, h2, h3') ?? this.opener
      sheet.setAttribute('aria-label', title?.getAttribute('aria-label') ?? title?.textContent?.trim() ?? '')
    }
    sheet.querySelector('.van-popup__close-icon')?.setAttribute('aria-label', commonsStrings.close)
    const shade = sheet.previousElementSibling
    if (shade?.matches('.van-overlay')) {
      shade.setAttribute('aria-hidden', 'true')
      shade.removeAttribute('tabindex')
    }
    if (!sheet.hasAttribute('tabindex')) sheet.tabIndex = -1
    this.hold(document.activeElement)
  }

  /** The focus has gone there by itself. */
  hold(target: EventTarget | null): void {
    if (this.sheet && !this.sheet.contains(target as Node | null)) this.sheet.focus({ preventScroll: true })
  }

  leave(): void {
    const isInside = this.sheet?.contains(document.activeElement)
    // A text field would bring the phone's keyboard back.
    if (isInside && !this.opener?.matches('input, textarea, [contenteditable]'))
      this.opener?.focus({ preventScroll: true })
    this.sheet = undefined
  }
}

function shownSheets(): HTMLElement[] {
  const sheets = [...document.querySelectorAll<HTMLElement>('[role=dialog]')]
  return sheets.filter((sheet) => sheet.getClientRects().length > 0)
}
