import { request } from '@/commons/request'
import { settings } from '@/commons/settings'

const signInRoot = (): string => `${settings().global.oauthUrl}/${settings().global.urlRoot}`

const paths = {
  signIn: () => `${signInRoot()}app-login-match-phone`,
  signOut: (clientId: number, accessToken: string) => `${signInRoot()}token/${clientId}/${accessToken}`,
  loginRecord: () => `${signInRoot()}login-record`,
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
  return request.post(paths.signIn(), { ...form, encrypt: true })
}

export function signOut(clientId: number, accessToken: string): Promise<unknown> {
  return request.post(paths.signOut(clientId, accessToken))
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
