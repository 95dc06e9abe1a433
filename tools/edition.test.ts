import { expect, it } from 'vitest'
import { editionSettings } from './edition'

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
