/*
 * Sends the document two `resume` events, one marked as the browser's, and expects just the other
 * to be heard.
 */
import { expect, it, vi } from 'vitest'
import { ignoreBrowserWakes } from './browserWakes'

it('only the shell says that the learner is back, no browser that wakes a page', () => {
  const comeBack = vi.fn()
  // Listens first, to show that an earlier listener is shielded too.
  document.addEventListener('resume', comeBack)
  ignoreBrowserWakes()
  const byBrowser = Object.defineProperty(new Event('resume'), 'isTrusted', { value: true })
  document.dispatchEvent(byBrowser)
  expect(comeBack).not.toHaveBeenCalled()
  document.dispatchEvent(new Event('resume'))
  expect(comeBack).toHaveBeenCalledOnce()
})
