import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { fetchAppConfig } from './appConfig'

const { backend } = useDemoBackend()

it('a version that the platform leaves out is an empty text: whoever compares it must not stop', async () => {
  backend().controls.trouble({ path: 'app-config.json', body: '{"androidversion":"2.3.0"}' })
  expect(await fetchAppConfig()).toEqual({
    iosversion: '',
    iosaddrs: '',
    androidversion: '2.3.0',
    androidaddrs: '',
  })
})
