import { expect, it, vi } from 'vitest'
import { loadScript, setFullImgUrl } from './kit'

it('adds a script once', async () => {
  const browser = window as unknown as { happyDOM: { settings: Record<string, boolean> } }
  browser.happyDOM.settings.handleDisabledFileLoadingAsSuccess = true
  const [first, second] = [vi.fn(), vi.fn()]
  loadScript({ src: '/room.js', id: 'live-room', onload: first })
  await vi.waitFor(() => expect(first).toHaveBeenCalledWith(expect.any(Event)))
  loadScript({ src: '/room.js', id: 'live-room', onload: second })

  expect(document.head.querySelectorAll('#live-room')).toHaveLength(1)
  expect(second).toHaveBeenCalledWith(false)
})

it.each([
  {
    html: `a<img style="x" src='/f/1 a.png' class="b">b`,
    is: `a<img src="${location.origin}/f/1 a.png" alt="" />b`,
  },
  {
    html: `<img data-src="x" src='http://a/"1".png'/>`,
    is: '<img src="http://a/&quot;1&quot;.png" alt="" />',
  },
  { html: '<img src="data:image/png;base64,iVBO">', is: '<img src="data:image/png;base64,iVBO" alt="" />' },
  { html: '', is: '' },
])('makes $is of $html', ({ html, is }) => {
  expect(setFullImgUrl(html)).toBe(is)
})
