/*
 * Weighs the browser's own record of activation against touches that the page has noted;
 * `noteTouch` comes last, since nothing takes it back.
 */
import { expect, it, vi } from 'vitest'
import { isUntouched, noteTouch } from './untouched'

/**
 * Hoisted because the mock's factory runs before the imports are done.
 */
const device = vi.hoisted(() => ({ isIOS: false }))
vi.mock('../env', () => ({
  get isIOS() {
    return device.isIOS
  },
}))

it('an iPhone takes the calls of messengers for touches, and isn’t asked', () => {
  vi.stubGlobal('navigator', { userActivation: { hasBeenActive: true } })
  expect(isUntouched()).toBe(false)
  device.isIOS = true
  expect(isUntouched()).toBe(true)
  noteTouch()
  expect(isUntouched()).toBe(false)
})
