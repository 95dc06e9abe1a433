import { inPath } from '@/commons/address/inPath'
import { deviceOf } from '@/commons/phone/device'
import type { Page } from '@/commons/lists/usePagedList'
import { accessToken, promised, request } from '@/commons/request'
import { signInRoot, type LoginMethod, type SignInAnswer } from './account'
import { saysDone } from './saysDone'
import type { Member, Organization } from './settings'
import { encrypt } from '@/commons/session/crypto'

const system = 'api/v1/system'

/** Accounts before and beside the sign-in: lost passwords, registration, WeChat, links from other systems. */

const paths = {
  confirmMember: () => `${signInRoot()}app-confirm-member`,
  verificationCode: () => `${signInRoot()}verification-code`,
  checkPhoneCode: () => `${signInRoot()}validate-phone-code`,
  resetPassword: () => `${signInRoot()}reset-password`,
  registrationCode: () => `${signInRoot()}register-verification-code`,
  register: () => `${signInRoot()}app-register`,
  signInByWeChat: () => `${signInRoot()}app-login-weChat`,
  bindWeChatAndSignIn: () => `${signInRoot()}app-weChat-binding-login`,
  desktopCode: () => `${signInRoot()}qr-code`,
  bindWeChat: () => `${signInRoot()}app-weChat-binding`,
  unbindWeChat: () => `${signInRoot()}weChat-untying`,
  firstPassword: 'api/v1/human/member/update-person-pwd',
  companyRoot: 'api/v1/oauth/get-root-id-by-name',
  childOrganizations: 'api/v1/oauth/org-find-childs',
  outsideSignIn: 'api/v1/security-center/auth-registered',
  resourceSignIn: (id: string, code: string, token: string) =>
    `api/v1/content/course-info/log-in/${inPath(id)}/${inPath(code)}/${inPath(token)}`,
  resourceCheck: 'api/v1/content/resource/auth/check',
  topicPages: `${system}/topic/select/pages`,
  followedTopics: 'api/v1/human/member/topic',
  firstSetting: 'api/v1/human/member/init-setting',
  identityCheck: 'api/v1/human/identity/need-check',
  passwordCheck: 'api/v1/human/face/accessSecret-validate',
  freeLogin: 'api/v1/security-center/free-login/config',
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

export function confirmMemberAction(form: ConfirmForm): Promise<LostMember> {
  return promised(request.post(paths.confirmMember(), form))
}

export type RecoveryForm = {
  userid: string
  organization_id: string
  /** The platform builds the mailed link from it. */
  key: string
}

/** Sends a code by SMS. */
export function getMsgCodeAction(
  form: RecoveryForm & { verificationType: 'phoneNumber'; phoneNumber: string },
): Promise<unknown> {
  return request.post(paths.verificationCode(), form)
}

/** Sends a link by e-mail. */
export function validEmailLinkAction(
  form: RecoveryForm & { verificationType: 'email'; email: string },
): Promise<unknown> {
  return request.post(paths.verificationCode(), form)
}

/** The answer's one-time pass allows a new password. */
export function validPhoneCodeAction(form: {
  userid: string
  verificationCode: string
}): Promise<{ otp?: string }> {
  return promised(request.post(paths.checkPhoneCode(), form))
}

export function resetPasswordAction(form: { otp: string; newPword: string }): Promise<unknown> {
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

export function registerCodeAction(form: RegistrationCodeForm): Promise<unknown> {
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

export function registerAction(form: RegistrationForm): Promise<unknown> {
  return request.post(paths.register(), { ...form, encrypt: true })
}

/** An entry of a firm's organisation tree. */
export type OrganizationNode = Organization & {
  code: string
  /** It has organisations below it. */ isParent: boolean
}

/** The firm's root organisation; nothing when no firm has the name. */
export function getRootIdByName({ name }: { name: string }): Promise<{ id: string; code: string } | null> {
  return request.get(paths.companyRoot, { name })
}

export function fetchChildOrganizations(orgId: string, rootName: string): Promise<OrganizationNode[]> {
  return request.list(paths.childOrganizations, { orgId, rootName })
}

type OnDevice = { terminal: string; system: string; client_id: number }

export function signInByWeChat(
  form: {
    weChat_code: string
    company_id: string
    /** Whether the edition belongs to one firm. */ state: 'T' | 'F'
  } & OnDevice,
): Promise<SignInAnswer> {
  return promised(request.post(paths.signInByWeChat(), { ...form, encrypt: true }))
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
  return promised(request.post(paths.bindWeChatAndSignIn(), { ...form, encrypt: true }))
}

export function bindingWechatAction(form: { weChat_code: string }): Promise<unknown> {
  return request.post(paths.bindWeChat(), form)
}

export function weChatUntyingAction(): Promise<unknown> {
  return request.post(paths.unbindWeChat())
}

/** Signs in the desktop that shows the code with this key. False: the code has expired. */
export async function confirmDesktop(key: string): Promise<boolean> {
  const { terminal, system } = deviceOf()
  const query = new URLSearchParams({
    access_token: accessToken(),
    type: 'app',
    key,
    terminalterm: terminal,
    system,
  })
  return saysDone(await promised(request.put(`${paths.desktopCode()}?${query}`, {}, { text: true })))
}

/** Replaces the password that an administrator gave. */
export function firstUpdatePersonPwdAction({ pword }: { pword: string }): Promise<unknown> {
  return request.post(paths.firstPassword, { pword, encrypt: true })
}

/** A session as the platform gives it to links from other systems. */
export type OutsideSession = { accessToken: { token: string; /** Seconds. */ expiresIn: number } }

export function autoLogin(form: { organizationId: string; token: string }): Promise<OutsideSession> {
  return promised(request.post(paths.outsideSignIn, form))
}

export function resourceLogIn(link: {
  id: string
  code: string
  token: string
}): Promise<OutsideSession & { member: Member }> {
  return request.record(paths.resourceSignIn(link.id, link.code, link.token), {}, { isReading: false })
}

/** Refuses when the visitor may not open the resource. */
export function resourceAuthCheck(link: {
  resourceId: string
  code: string
  type: number
}): Promise<unknown> {
  return request.get(paths.resourceCheck, link)
}

/* The member's first sign-in */

export type TopicPage = Page<{ id: string; name: string }>

/** The topics that are recommended to a new learner. */
export function getTopicListSync(page: {
  group: number
  page: number
  pageSize: number
}): Promise<TopicPage> {
  return request.page(paths.topicPages, { ...page, recommend: 1, status: 1, deleteFlag: 0 })
}

export async function setTopicFollow({
  memberId,
  topicIds,
}: {
  memberId: string
  topicIds: string[]
}): Promise<void> {
  await request.post(`${paths.followedTopics}?${queryOf({ memberId, topicIds: topicIds.join() })}`)
}

/** The profile check of the first sign-in is done. */
export async function finishFirstSetting(memberId: string): Promise<void> {
  await request.post(`${paths.firstSetting}?${queryOf({ memberId })}`)
}

function queryOf(params: Record<string, string>): string {
  return new URLSearchParams(params).toString()
}

/** True when the learner has lately proved who they are: paying then needs no password. */
export async function getIdentityNeedCheck(): Promise<boolean> {
  return !!(await request.get(paths.identityCheck))
}

/** Whether it is the password that the learner signs in with. */
export async function postPswCheck(password: string): Promise<boolean> {
  const form = { accessSecret: encrypt(password), type: 1 }
  return !!(await promised(request.put<{ status: number | boolean }>(paths.passwordCheck, form))).status
}

/** By which messengers a firm's people sign in without a password: type 1 DingTalk, 4 WeCom. */
export type FreeLogin = { app?: { type: number; appId: string }[] }

export async function checkNotUserLogin(companyId: string): Promise<FreeLogin> {
  return (await request.get<FreeLogin>(paths.freeLogin, { companyId })) ?? {}
}
