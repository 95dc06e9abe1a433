import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'
import { settings } from '@/commons/settings'
import type { LoginMethod, SignInAnswer } from './account'
import type { Member, Organization } from './settings'

/** Accounts before and beside the sign-in: lost passwords, registration, WeChat, links from other systems. */

const signInRoot = (): string => `${settings().global.oauthUrl}/${settings().global.urlRoot}`

const paths = {
  confirmMember: () => `${signInRoot()}app-confirm-member`,
  verificationCode: () => `${signInRoot()}verification-code`,
  checkPhoneCode: () => `${signInRoot()}validate-phone-code`,
  resetPassword: () => `${signInRoot()}reset-password`,
  registrationCode: () => `${signInRoot()}register-verification-code`,
  register: () => `${signInRoot()}app-register`,
  signInByWeChat: () => `${signInRoot()}app-login-weChat`,
  bindWeChatAndSignIn: () => `${signInRoot()}app-weChat-binding-login`,
  bindWeChat: () => `${signInRoot()}app-weChat-binding`,
  unbindWeChat: () => `${signInRoot()}weChat-untying`,
  firstPassword: 'api/v1/human/member/update-person-pwd',
  companyRoot: 'api/v1/oauth/get-root-id-by-name',
  childOrganizations: 'api/v1/oauth/org-find-childs',
  outsideSignIn: 'api/v1/security-center/auth-registered',
  resourceSignIn: (id: string, code: string, token: string) =>
    `api/v1/content/course-info/log-in/${inPath(id)}/${inPath(code)}/${inPath(token)}`,
  resourceCheck: 'api/v1/content/resource/auth/check',
  partySchool: 'api/v1/system/partyschool/send',
}

export type ConfirmForm = { companyName: string; name: string; captcha: string; captchaKey?: string }

/** The member whose password is lost, and how they can prove who they are. */
export type LostMember = {
  id: string
  name: string
  phoneNumber?: string
  email?: string
  organizationId: string
  /** The way that the platform chose: "phoneNumber" or "email"; anything else leaves it to the learner. */
  tempField?: string
}

export function confirmMember(form: ConfirmForm): Promise<LostMember> {
  return request.post(paths.confirmMember(), form)
}

export type RecoveryForm = {
  userid: string
  organization_id: string
  /** The platform builds the mailed link from it. */
  key: string
} & ({ verificationType: 'phoneNumber'; phoneNumber: string } | { verificationType: 'email'; email: string })

/** Sends a code by SMS, or a link by e-mail. */
export function sendRecovery(form: RecoveryForm): Promise<unknown> {
  return request.post(paths.verificationCode(), form)
}

/** The answer's one-time pass allows a new password. */
export function checkPhoneCode(form: {
  userid: string
  verificationCode: string
}): Promise<{ otp?: string }> {
  return request.post(paths.checkPhoneCode(), form)
}

export function resetPassword(form: { otp: string; newPword: string }): Promise<unknown> {
  return request.post(paths.resetPassword(), form)
}

export type RegistrationCodeForm = {
  phoneNumber: string
  companyName: string
  /** Text of the captcha picture. */
  captcha: string
  captchaKey?: string
  registerType: 'app'
}

export function sendRegistrationCode(form: RegistrationCodeForm): Promise<unknown> {
  return request.post(paths.registrationCode(), { ...form, encrypt: true })
}

export type RegistrationForm = {
  companyName: string
  name: string
  fullName: string
  phoneNumber: string
  /** The SMS code. */
  captcha: string
  pword: string
  organizationCode: string
  organizationId: string
}

export function register(form: RegistrationForm): Promise<unknown> {
  return request.post(paths.register(), { ...form, encrypt: true })
}

/** An entry of a firm's organisation tree. */
export type OrganizationNode = Organization & {
  code: string
  /** It has organisations below it. */ isParent: boolean
}

/** The firm's root organisation; nothing when no firm has the name. */
export function findCompanyRoot(name: string): Promise<{ id: string; code: string } | null> {
  return request.get(paths.companyRoot, { name })
}

export async function fetchChildOrganizations(orgId: string, rootName: string): Promise<OrganizationNode[]> {
  return (await request.get<OrganizationNode[] | null>(paths.childOrganizations, { orgId, rootName })) ?? []
}

type OnDevice = { terminal: string; system: string; client_id: number }

export function signInByWeChat(
  form: {
    weChat_code: string
    company_id: string
    /** Whether the edition belongs to one firm. */ state: 'T' | 'F'
  } & OnDevice,
): Promise<SignInAnswer> {
  return request.post(paths.signInByWeChat(), { ...form, encrypt: true })
}

/** The account that a WeChat account shall be bound to. */
export type WeChatBinding = {
  weChat_code: string
  company_name: string
  username: string
  pword: string
  login_method: LoginMethod
}

export function bindWeChatAndSignIn(form: WeChatBinding & OnDevice): Promise<SignInAnswer> {
  return request.post(paths.bindWeChatAndSignIn(), { ...form, encrypt: true })
}

export function bindWeChat(form: { weChat_code: string }): Promise<unknown> {
  return request.post(paths.bindWeChat(), form)
}

export function unbindWeChat(): Promise<unknown> {
  return request.post(paths.unbindWeChat())
}

/** Replaces the password that an administrator gave. */
export function setFirstPassword(pword: string): Promise<unknown> {
  return request.post(paths.firstPassword, { pword, encrypt: true })
}

/** A session as the platform gives it to links from other systems. */
export type OutsideSession = { accessToken: { token: string; /** Seconds. */ expiresIn: number } }

export function signInFromOutside(form: { organizationId: string; token: string }): Promise<OutsideSession> {
  return request.post(paths.outsideSignIn, form)
}

export function signInForResource(link: {
  id: string
  code: string
  token: string
}): Promise<OutsideSession & { member: Member }> {
  return request.get(paths.resourceSignIn(link.id, link.code, link.token))
}

/** Refuses when the visitor may not open the resource. */
export function checkResource(link: { resourceId: string; code: string; type: number }): Promise<unknown> {
  return request.get(paths.resourceCheck, link)
}

/** An application to the party school; `rid` is the captcha's time stamp. */
export type PartySchoolForm = { rid: number } & Record<string, string | number>

export function applyToPartySchool(form: PartySchoolForm): Promise<unknown> {
  return request.post(paths.partySchool, form)
}
