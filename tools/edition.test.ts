import { afterEach, expect, it, vi } from 'vitest'
import { editionOf, editionSettings } from './edition'

afterEach(() => vi.unstubAllEnvs())

const build = (settings: Record<string, string>) => () => editionSettings({ settings, lacking: [] })

it.each(['', 'Asia/Shanghai', 'Etc/GMT-8'])('a build takes the time zone "%s"', (VITE_TIME_ZONE) => {
  expect(build({ VITE_TIME_ZONE })).not.toThrow()
})

it.each(['GMT+8', 'Asia/Beijing', '+08:00'])(
  'a build refuses the time zone "%s", and says so',
  (VITE_TIME_ZONE) => {
    expect(build({ VITE_TIME_ZONE })).toThrow(`VITE_TIME_ZONE is "${VITE_TIME_ZONE}"`)
  },
)

it.each([
  { name: 'VITE_DOMAIN', value: ' https://Learn.Example/app/Share/ ', is: 'https://learn.example/app/Share' },
  { name: 'VITE_WECHAT_SITE', value: 'https://messenger.example//', is: 'https://messenger.example' },
  { name: 'VITE_DINGTALK_SITE', value: '/demo-backend', is: '/demo-backend' },
  // An integrity value and a key may end in a slash.
  { name: 'VITE_MESSAGING', value: '/messaging.js sha384-A0/', is: '/messaging.js sha384-A0/' },
])('$name "$value" counts as "$is"', ({ name, value, is }) => {
  vi.stubEnv(name, value)
  expect(editionOf('production', 'build').settings[name]).toBe(is)
})

it.each([
  { name: 'VITE_DOMAIN', fits: 'http://learn.example:8080/app/share', odd: 'https://learn.example/app' },
  {
    name: 'VITE_TRUSTED_SITES',
    fits: 'https://a.example/, https://B.example,',
    odd: 'https://a.example, b.example',
  },
  { name: 'VITE_TRUSTED_SITES', fits: '', odd: 'https://a.example;https://b.example' },
  { name: 'VITE_WECHAT_SITE', fits: '/demo-backend', odd: 'messenger.example' },
  { name: 'VITE_SHARE_SERVICE', fits: 'https://share.example', odd: 'https://share.example/saas/share' },
  { name: 'VITE_PLATFORM_HOSTS', fits: '', odd: 'learn.example' },
  { name: 'VITE_UPLOAD_PATHS', fits: '/app/files, /app/scorm/', odd: 'https://learn.example/app/files' },
])('a build refuses $odd as $name, and says so', ({ name, fits, odd }) => {
  expect(build({ [name]: fits })).not.toThrow()
  expect(build({ [name]: odd })).toThrow(`${name} holds "`)
})
