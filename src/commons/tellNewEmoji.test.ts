/*
 * Checks that a toast appears only when a text gains characters of two string units; "☀" has one
 * and stays untold.
 */
import { expect, it, vi } from 'vitest'
import { tellNewEmoji } from './tellNewEmoji'
import { showToast } from './toast'

vi.mock('./toast')

it.each([
  ['', '好👍', true],
  ['👍', '👍👍', true],
  ['👍', '好👍', false],
  ['👍👍', '👍', false],
  ['', '☀ sun', false],
])('from "%s" to "%s": told %s', (before, now, isTold) => {
  vi.mocked(showToast).mockReset()
  tellNewEmoji(before, now)
  expect(showToast).toHaveBeenCalledTimes(Number(isTold))
})
