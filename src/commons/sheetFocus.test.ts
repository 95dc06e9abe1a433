/*
 * Checks that a message said in an open sheet moves to the page's body once the sheet is gone.
 */
import { expect, it, vi } from 'vitest'
import { sayOnTop, SheetFocus } from './sheetFocus'

it('why a screen ends is heard, though its sheet goes with it', async () => {
  const sheet = document.createElement('div')
  sheet.role = 'dialog'
  // A sheet without any rectangle counts as hidden, and SheetFocus would never enter it.
  sheet.getClientRects = () => [new DOMRect()] as unknown as DOMRectList
  const focus = new SheetFocus()
  document.body.append(sheet)
  await vi.waitFor(() => expect(sheet.getAttribute('aria-modal')).toBe('true'))

  sayOnTop('The exam is over')
  expect(sheet.querySelector('[role=alert]')).not.toBeNull()
  focus.leave()
  sheet.remove()
  await vi.waitFor(() => expect(document.querySelector('body > [role=alert]')).not.toBeNull())
})
