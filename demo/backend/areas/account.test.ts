/*
 * Plays one member's sign-in through the client's own API functions against the demo backend. The
 * steps build on each other: refusals are counted by account name, so the three wrong passwords at
 * the start bring up the captcha, and the first welcome clears the count again.
 */
import { expect, it } from 'vitest'
import {
  captchaAddress,
  getDynamicPwdAction,
  getLoginErroeCountAction,
  signIn,
  type LoginForm,
} from '@/api/account'
import { errorCodeOf } from '@/commons/failure'
import { useDemoBackend } from '../../../tests/demoBackend'

const { backend } = useDemoBackend()

const phone = '13900000042'
const account = { username: phone, company_name: 'Orvane学堂' }

/**
 * Resolves to 'welcome' or to the error code, so a refusal can be compared instead of failing the
 * test. The given fields are spread last and win over the defaults.
 */
function answerTo(form: Partial<LoginForm>): Promise<string> {
  const whole = { ...account, login_method: 'login-by-user', captcha: '', ...form } as LoginForm
  return signIn(whole).then(() => 'welcome', errorCodeOf)
}

it('asks for the captcha after three refusals, and lets a code by SMS in once', async () => {
  for (const pword of ['a', 'b', 'c']) expect(await answerTo({ pword })).toBe('90106')
  expect(await getLoginErroeCountAction(account)).toEqual({ errorCount: 3 })
  // The password is right here, yet the missing captcha is noticed before the password is
  // compared.
  expect(await answerTo({ pword: 'learner123' })).toBe('90121')

  const picture = await fetch(captchaAddress('', 'key-42'))
  expect(picture.headers.get('Content-Type')).toContain('image/svg+xml')
  const captcha = backend().demo.captchas.textOf('key-42')
  expect(await answerTo({ pword: 'learner123', captcha, captchaKey: 'key-42' })).toBe('welcome')

  expect(await getDynamicPwdAction(account)).toEqual({ phoneNumber: '139****0042' })
  const { code: pword } = backend().demo.messages.sentTo(phone).at(-1)!
  expect(await answerTo({ pword, login_method: 'login-by-mobile' })).toBe('welcome')
  // The code was used up by the line before, so the same digits are now refused like a wrong
  // password.
  expect(await answerTo({ pword, login_method: 'login-by-mobile' })).toBe('90106')
})
