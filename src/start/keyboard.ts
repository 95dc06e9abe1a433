import { endsWord } from '@/commons/composing'
import { closeTopmost } from '@/commons/onTop'
import { holdOnTop } from '@/commons/sheetFocus'

/** With a keyboard, Escape is the phone's back key, Tab doesn't walk below a sheet, and the kit's own switches answer. */
export function listenToKeyboard(): void {
  let isTabbing = false
  document.addEventListener('keydown', (event) => {
    const { key, target } = event
    isTabbing = key === 'Tab'
    if (key === 'Escape' && !endsWord(event)) closeTopmost()
    const isPress = key === 'Enter' || key === ' '
    if (!isPress || !(target instanceof HTMLElement) || !target.matches(drawnControls)) return
    event.preventDefault()
    target.click()
  })
  document.addEventListener('focusin', ({ target }) => {
    if (isTabbing) holdOnTop(target)
  })
}

/** What the kit draws in place of real buttons and boxes. */
const drawnControls = ['switch', 'checkbox', 'radio', 'button']
  .map((role) => `div[class*=van-][role=${role}], li[class*=van-][role=${role}], i[role=${role}]`)
  .join()
