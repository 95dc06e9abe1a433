import { isIOS } from '@/commons/env'
import { isOnOwnOrigin } from '@/commons/address/frameSandbox'
import { inPath } from '@/commons/address/inPath'
import { requestAddress } from '@/commons/address/platformAddress'
import { promised, request } from '@/commons/request'
import { settings } from '@/commons/settings'

export const signInRoot = (): string => `${settings().global.oauthUrl}/${settings().global.urlRoot}`

const paths = {
  signIn: () => `${signInRoot()}app-login-match-phone`,
  signOut: (clientId: number, accessToken: string) =>
    `${signInRoot()}token/${inPath(clientId)}/${inPath(accessToken)}`,
  loginRecord: () => `${signInRoot()}login-record`,
  smsCode: () => `${signInRoot()}app-dynamic-password`,
  errorCount: () => `${signInRoot()}token/app-error-count`,
  captcha: () => `${signInRoot()}captcha-complex`,
  captchaKey: () => `${signInRoot()}captcha-complex-ios`,
  // Asked of the edition's own platform, whichever site the learner has chosen before.
  siteAddress: () =>
    `${settings().global.backendUrl}/${settings().global.urlRoot}cloud-center/company/site-address`,
}

/** "login-by-user": account and password; "login-by-mobile": phone number and SMS code. */
export type LoginMethod = 'login-by-user' | 'login-by-mobile'

export type LoginForm = {
  username: string
  company_name: string
  /** The password, or the SMS code. */
  pword: string
  login_method: LoginMethod
  client_id: number
  /** The form was in account-and-password mode. */
  displayDynamic: boolean
  terminal: string
  terminal_type: 2
  system: string
  captcha: string
  captchaKey?: string
  /** In-app path to open after the sign-in. */
  loginPath: string
}

export type SignInAnswer = {
  access_token: string
  token_type: string
  /** Seconds. */
  expires_in: number
  userid: string
}

export function signIn(form: LoginForm): Promise<SignInAnswer> {
  return promised(request.post(paths.signIn(), { ...form, encrypt: true }))
}

export function signOut(clientId: number, accessToken: string): Promise<unknown> {
  return request.post(paths.signOut(clientId, accessToken))
}

export type AccountName = { username: string; company_name: string }

/** Has a code for the sign-in sent to the phone; the answer may tell its number. */
export async function getDynamicPwdAction(account: AccountName): Promise<{ phoneNumber?: string }> {
  return (await request.post(paths.smsCode(), account)) ?? {}
}

/** Refused sign-ins in a row: from 3 on the captcha is asked for. */
export function getLoginErroeCountAction(account: AccountName): Promise<{ errorCount: number }> {
  return request.record(paths.errorCount(), account)
}

export type Site = { accessAddress?: string; id?: string }

/** The site of a firm; an empty answer when the name leads to none. */
export function siteAddressAction(companyName: string): Promise<Site | null> {
  return request.get(paths.siteAddress(), { companyName })
}

/** Address of a new captcha picture. */
export function captchaAddress(organizationId: string, captchaKey?: string): string {
  const query = new URLSearchParams({ rid: String(Date.now()), organization_id: organizationId })
  if (captchaKey) query.set('captchaKey', captchaKey)
  return requestAddress(`${paths.captcha()}?${query}`)
}

/**
 * Web views of iOS keep no cookie with a picture, and nobody's browser sends one along to another host: there a key ties
 * the captcha to its answer.
 */
export async function setCookieToken(organizationId: string): Promise<string | undefined> {
  if (!isIOS && isOnOwnOrigin(requestAddress(paths.captchaKey()))) return undefined
  const query = { rid: Date.now(), organization_id: organizationId }
  const answer = await request.get<{ captchaKey?: string }>(paths.captchaKey(), query)
  return answer?.captchaKey ?? ''
}

/** Tells the platform, once per web view, on what device the learner works. */
export function sendLoginRecord(device: {
  system: string
  terminal: string
  method: string
}): Promise<unknown> {
  const query = new URLSearchParams({
    login_type: '2',
    system: device.system,
    terminal: device.terminal,
    h5_type: '',
    login_method: device.method,
  })
  return request.post(`${paths.loginRecord()}?${query}`)
}
