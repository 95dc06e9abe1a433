import { expect, it, vi } from 'vitest'
import { renewSessionCookie, setSessionCookie } from './sessionToken'

it.each([
  { useProxy: 'false', path: '/api/v1/human/file' },
  { useProxy: 'true', path: '/v1021/api/v1/human/file' },
])('the session’s cookie reaches the file service at $path', ({ useProxy, path }) => {
  vi.stubEnv('VITE_USE_PROXY', useProxy)
  const write = vi.spyOn(document, 'cookie', 'set').mockClear()
  setSessionCookie('Bearer__t1', 60)
  expect(write).toHaveBeenCalledWith(
    expect.stringMatching(`^authorization=Bearer__t1; max-age=60; path=${path};`),
  )
})

it('each start writes the cookie of a session anew, and none where nobody is signed in', () => {
  vi.stubEnv('VITE_USE_PROXY', 'false')
  const write = vi.spyOn(document, 'cookie', 'set').mockClear()
  renewSessionCookie()
  expect(write).not.toHaveBeenCalled()
  localStorage.setItem('save_cookie', 'authorization=Bearer__t1')
  renewSessionCookie()
  expect(write).toHaveBeenCalledWith(expect.stringMatching(/^authorization=Bearer__t1; max-age=2592000;/))
})
