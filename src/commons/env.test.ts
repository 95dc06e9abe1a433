import { beforeEach, expect, it, vi } from 'vitest'

beforeEach(() => void vi.resetModules())

const harmony = '(Phone; OpenHarmony 5.0) Chrome/114.0 ArkWeb/4.1 Mobile'

it.each([
  { agent: '(Linux; Android 14) Chrome/120.0 Mobile MicroMessenger/8.0', isPhoneMessenger: true },
  { agent: `${harmony} MicroMessenger/8.0`, isPhoneMessenger: true },
  { agent: `${harmony} DingTalk/7.6`, isPhoneMessenger: true },
  { agent: harmony, isPhone: true, isPhoneMessenger: false },
  { agent: '(Windows NT 10.0) wxwork/4.1 MicroMessenger/7.0', isPhone: false, isPhoneMessenger: false },
])("$agent is a phone's messenger: $isPhoneMessenger", async ({ agent, ...expected }) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 ${agent}`)
  expect(await import('./env')).toMatchObject(expected)
})
