/*
 * Checks two things that appConfig works out: versions read from the demo backend, and the address
 * of the download code, which needs no request.
 */
import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { downloadCodeAddress, fetchAppConfig } from './appConfig'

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

// The third address contains both `app-` and `saas`: `app-` is tested first, and the folder takes
// the host's first label, `firm`, not `app-x`.
it.each([
  ['https://learn.example/app/share', 'https://learn.example/app/qr.png'],
  ['https://firm.saas.example/app/share', 'https://firm.saas.example/saas/app-firm/qr.png'],
  ['https://firm.saas.example/app-x/share', 'https://firm.saas.example/app-firm/qr.png'],
])('the app of %s is found with the code at %s', (domain, address) => {
  expect(downloadCodeAddress(domain)).toBe(address)
})
