import { endsWord } from '@/commons/composing'
import { closeTopmost } from '@/commons/onTop'
import { holdOnTop } from '@/commons/sheetFocus'

/**
 * With a keyboard, Escape is the phone's back key, Tab doesn't walk below a sheet, and the kit's own switches answer.
 * The key that a phone's keyboard calls "next" leads to the next field, and Enter confirms a message box.
 */
export function listenToKeyboard(): void {
  let isTabbing = false
  document.addEventListener('keydown', (event) => {
    const { key, target } = event
    isTabbing = key === 'Tab'
    if (key === 'Escape' && !endsWord(event)) closeTopmost()
    if (key === 'Enter' && !event.defaultPrevented && !endsWord(event)) {
      goToNextField(event)
      confirmBox(event)
    }
    const isPress = key === 'Enter' || key === ' '
    if (!isPress || !(target instanceof HTMLElement) || !target.matches(drawnControls)) return
    event.preventDefault()
    target.click()
  })
  document.addEventListener('focusin', ({ target }) => {
    if (isTabbing) holdOnTop(target)
  })
}

/** `enterkeyhint` only names the key: by itself, it would send the form. */
function goToNextField(event: KeyboardEvent): void {
  const { target } = event
  if (!(target instanceof HTMLInputElement) || !target.matches('[enterkeyhint=next]')) return
  const fields = [...(target.form ?? document).querySelectorAll<HTMLElement>(textFields)]
  const next = fields.slice(fields.indexOf(target) + 1).find((field) => field.getClientRects().length)
  if (!next) return
  event.preventDefault()
  next.focus()
  if (!next.isContentEditable) return
  // Browsers begin before the text that stands there.
  const selection = getSelection()
  selection?.selectAllChildren(next)
  selection?.collapseToEnd()
}

/** From its field, or with nothing chosen in it. */
function confirmBox(event: KeyboardEvent): void {
  const { target } = event
  if (!(target instanceof HTMLElement) || !target.matches('.van-dialog:not(.needs-tap), .van-dialog input'))
    return
  event.preventDefault()
  target.closest('.van-dialog')!.querySelector<HTMLElement>('.van-dialog__confirm')?.click()
}

/** With those that are filled by a sheet. */
const textFields = 'input:read-write, textarea:read-write, [contenteditable]:read-write, input[aria-haspopup]'

/** What the kit draws in place of real buttons and boxes. */
const drawnControls = ['switch', 'checkbox', 'radio', 'button']
  .map((role) => `div[class*=van-][role=${role}], li[class*=van-][role=${role}], i[role=${role}]`)
  .join()
