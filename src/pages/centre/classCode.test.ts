/*
 * Pins the address built from `window._domain_`. The test overwrites that global, so its old value
 * is put back afterwards.
 */
import { afterAll, expect, it } from 'vitest'
import { classCodeOf } from './classCode'

const ownDomain = window._domain_
afterAll(() => void (window._domain_ = ownDomain))

it('the code of a class leads to the web app of its platform', () => {
  window._domain_ = 'https://learn.example/app/share'
  expect(classCodeOf('42', '7')).toBe(
    'https://learn.example/app/wechat/#/qrScan?businessId=42&businessType=6&organization=7',
  )
})
