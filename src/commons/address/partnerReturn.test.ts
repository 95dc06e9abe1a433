/*
 * Checks where a partner's way back leads once the token is in it, and that one kept in the
 * session storage is handed out a single time.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { keepPartnerReturn, partnerReturn, takePartnerReturn } from './partnerReturn'

beforeEach(() => {
  vi.stubEnv('VITE_TRUSTED_SITES', 'https://trusted.example, https://other.example:8443')
})

// A way back without a query gets `?` before `&code=`, hence `?&code=t1`; the state `a&b` is
// encoded so that it stays one value.
it.each([
  { back: 'https://trusted.example/in', to: 'https://trusted.example/in?&code=t1&state=a%26b' },
  { back: 'https://trusted.example/in?x=1', to: 'https://trusted.example/in?x=1&code=t1&state=a%26b' },
  {
    back: 'https%3A%2F%2Ftrusted.example%2Fin%3Fx%3D1',
    to: 'https://trusted.example/in?x=1&code=t1&state=a%26b',
  },
  // Decoded once more, the trusted host turns into a user name.
  { back: 'https://trusted.example%40evil.example', to: null },
  { back: 'https://trusted.example.evil.example/', to: null },
  { back: 'https://other.example/in', to: null },
  { back: 'http://trusted.example/in', to: null },
  { back: 'javascript:alert(1)//https://trusted.example', to: null },
  { back: '', to: null },
])('the token goes from $back to $to', ({ back, to }) => {
  expect(partnerReturn(back, 't1', 'a&b')).toBe(to)
})

it('a way back that waited gets the new token, once, and only on a trusted site', () => {
  // `code=null` is what an address built without a token holds, and the text that the new token
  // replaces.
  keepPartnerReturn('https://trusted.example/in?&code=null')
  expect(takePartnerReturn('t2')).toBe('https://trusted.example/in?&code=t2')
  expect(takePartnerReturn('t2')).toBeNull()

  keepPartnerReturn('https://evil.example/in?&code=null')
  expect(takePartnerReturn('t2')).toBeNull()
  expect(takePartnerReturn('t2')).toBeNull()
})
