/*
 * Checks that `loadScript` adds a script with an id once, and tells the second caller so.
 */
import { expect, it, vi } from 'vitest'
import { loadScript } from './kit'

it('adds a script once', async () => {
  const browser = window as unknown as { happyDOM: { settings: Record<string, boolean> } }
  // happy-dom then fires `load` without fetching the file.
  browser.happyDOM.settings.handleDisabledFileLoadingAsSuccess = true
  const [first, second] = [vi.fn(), vi.fn()]
  loadScript({ src: '/room.js', id: 'live-room', onload: first })
  // The load comes later, so the second call waits for it.
  await vi.waitFor(() => expect(first).toHaveBeenCalledWith(expect.any(Event)))
  loadScript({ src: '/room.js', id: 'live-room', onload: second })

  expect(document.head.querySelectorAll('#live-room')).toHaveLength(1)
  expect(second).toHaveBeenCalledWith(false)
})
