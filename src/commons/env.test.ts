/*
 * Checks what is concluded from a user agent. The constants are computed once, on import, so each
 * row needs fresh modules and must set its agent before importing.
 */
import { beforeEach, expect, it, vi } from 'vitest'

beforeEach(() => void vi.resetModules())

/**
 * Names neither Android nor an iOS device: only 'Mobile' makes it a phone.
 */
const harmony = '(Phone; OpenHarmony 5.0) Chrome/114.0 ArkWeb/4.1 Mobile'

it.each([
  { agent: '(Linux; Android 14) Chrome/120.0 Mobile MicroMessenger/8.0', isPhoneMessenger: true },
  { agent: `${harmony} MicroMessenger/8.0`, isPhoneMessenger: true },
  { agent: `${harmony} DingTalk/7.6`, isPhoneMessenger: true },
  { agent: harmony, isBrowser: false, isPhoneMessenger: false },
  { agent: '(iPad; CPU OS 16_6 like Mac OS X) Mobile/15E148', isBrowser: false, isPhoneMessenger: false },
  { agent: '(Macintosh; Intel Mac OS X 10_15_7) Safari/605.1.15', isBrowser: true, isPhoneMessenger: false },
  { agent: '(Windows NT 10.0) wxwork/4.1 MicroMessenger/7.0', isBrowser: true, isPhoneMessenger: false },
])('knows $agent', async ({ agent, ...expected }) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 ${agent}`)
  // Compares only the fields a row names, so a row may leave out `isBrowser`.
  expect(await import('./env')).toMatchObject(expected)
})

// The expression allows nothing but `Chrome/` right after 'Gecko)', so 'Version/4.0' rules out a
// web view. It ends after `Safari/` or `EdgA/`, so a trailing 'HuaweiBrowser/15.0' fails.
it.each([
  { agent: 'Chrome/140.0.0.0 Mobile Safari/537.36', isChrome: true },
  { agent: 'Chrome/140.0.0.0 Safari/537.36', isChrome: true },
  { agent: 'Chrome/140.0.0.0 Mobile Safari/537.36 EdgA/140.0.0.0', isChrome: true },
  { agent: 'Version/4.0 Chrome/140.0.0.0 Mobile Safari/537.36', isChrome: false },
  { agent: 'Chrome/99.0.0.0 Mobile Safari/537.36 HuaweiBrowser/15.0', isChrome: false },
])('$agent is Chrome or Edge itself: $isChrome', async ({ agent, isChrome }) => {
  const engine = '(Linux; Android 14; K) AppleWebKit/537.36 (KHTML, like Gecko)'
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 ${engine} ${agent}`)
  expect((await import('./env')).isChromeOnAndroid).toBe(isChrome)
})
