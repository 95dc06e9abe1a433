/*
 * Runs the login store against a demo backend and a router in memory, while the phone's plugins,
 * its database and the messenger flag are replaced. Tests open a session, mostly through
 * `signInAs`, and then end it by a sign-out or a refusal, or let another one follow. What they
 * check is what remains in stores, storage and route, and what the backend and the phone were
 * told.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import {
  confirmMemberAction,
  getMsgCodeAction,
  resetPasswordAction,
  validPhoneCodeAction,
} from '@/api/accountSetup'
import { isMasked } from '@/commons/loadingMask'
import { currentRoute } from '@/commons/navigation/history'
import { connectRouter, openPath } from '@/commons/navigation/screens'
import { newWish } from '@/commons/navigation/wishes'
import { shareClient, startPlugin } from '@/commons/plugin'
import { request } from '@/commons/request'
import { root } from '@/commons/root'
import { changeUser } from '@/commons/session/currentUser'
import { startApp, useDemoBackend } from '../../../tests/demoBackend'
import { useAskStore } from '../community/ask'
import { useLoginStore, wakeUpKey } from './login'
import { callWechatAction, doWechatBind, doWechatLogin } from './weChatLogin'
import { useSysStore } from '../system/sys'

vi.mock('@/commons/plugin', async (load) => ({
  ...(await load<object>()),
  startPlugin: vi.fn(),
  shareClient: vi.fn(),
}))

// There is no database in unit tests.
vi.mock('@/commons/storage/keptValues', () => ({ keepValue: async () => {}, removeKept: async () => {} }))

/**
 * Vitest lifts `vi.mock` above the imports, so what its factory reads has to be hoisted as well.
 */
const messenger = vi.hoisted(() => ({ isDingTalk: false }))
vi.mock('@/commons/env', async (load) => ({
  ...(await load<object>()),
  // A getter, so that a test can switch the messenger on after the modules have been loaded.
  get isDingTalk() {
    return messenger.isDingTalk
  },
}))

const { backend } = useDemoBackend()
/**
 * What each request has sent as its authorization, oldest first. An empty string stands for a
 * request without a session.
 */
const authorizations = () =>
  backend()
    .controls.received()
    .map(({ authorization }) => authorization)
/**
 * The probe for a session: it resolves with the learner while the session lives, and rejects once
 * the backend has ended it.
 */
const whoAmI = () => request.get('api/v1/human/member/center')

beforeEach(() => {
  const screen = { template: '<main />' }
  const routes = [
    { path: '/login', name: 'login', component: screen },
    { path: '/wechatLogin', name: 'wechatLogin', component: screen },
    { path: '/fullSearch', component: screen, meta: { auth: false } },
    { path: '/guide', name: 'guide', component: screen, meta: { auth: false } },
    { path: '/:screen(.*)', component: screen },
  ]
  // A new router has no matched route yet. `isSigningIn` takes that for a way in, so the first
  // `getSettingAction` of a test opens a screen, which is `/home` unless something else is wished
  // for.
  connectRouter(createRouter({ history: createMemoryHistory(), routes }))
})
afterEach(() => {
  vi.mocked(startPlugin).mockClear()
  // What a test has left to open a second later would open in the next one.
  newWish()
})

/**
 * Takes the two steps of a sign-in in their order: `doLoginAction` opens the session, and
 * `getSettingAction` learns whose it is and opens the next screen. Returns the token as the store
 * holds it, with its type in front.
 */
async function signInAs(account: string): Promise<string> {
  const login = useLoginStore()
  const form = {
    username: account,
    company_name: 'Orvane学堂',
    pword: 'learner123',
    login_method: 'login-by-user' as const,
    client_id: 999,
    displayDynamic: true,
    terminal: '',
    terminal_type: 2 as const,
    system: '',
    captcha: '',
    loginPath: '',
  }
  await login.doLoginAction(form)
  await login.getSettingAction(form)
  return login.authorization
}

/**
 * The calls of one plugin action with all their arguments. They add up within a test and are
 * cleared after it.
 */
const asked = (action: string): unknown[] =>
  vi.mocked(startPlugin).mock.calls.filter(([each]) => each === action)

it('a sign-out without a network changes nothing', async () => {
  const token = await signInAs('learner+a')
  useSysStore().keepAliveList = ['CourseList']
  // Cuts the request that ends the session. `logout` passes such a failure on before it reaches
  // `forgetUser`, so the stores and the token stay as they were.
  backend().controls.trouble({ path: '/token/', cut: true })

  await expect(useLoginStore().logout()).rejects.toThrow()

  expect(useLoginStore()).toMatchObject({ isLogin: true, authorization: token })
  expect(useSysStore().keepAliveList).toEqual(['CourseList'])
  await expect(whoAmI()).resolves.toMatchObject({ name: 'learner+a' })
})

it('once signed out, a token is never sent again, and no name is left', async () => {
  const firstToken = await signInAs('learner+a')
  startApp()
  await useLoginStore().logout()
  // Empties the backend's own list in place. The first token was rightly sent until here, and
  // would otherwise be found below.
  backend().controls.received().length = 0

  await signInAs('learner+b')
  localStorage.setItem('COURSE_WATERMAKING', 'learner+b')
  await useLoginStore().logout()
  expect(localStorage.getItem('COURSE_WATERMAKING')).toBeNull()
  await whoAmI().catch(() => undefined)

  expect(authorizations()).not.toContain(firstToken)
  expect(authorizations().at(-1)).toBe('')
})

it('what the last learner has scanned and chosen is gone with them', async () => {
  // The store reads this key only when its state is created, so it has to be there before
  // `startApp`.
  sessionStorage.setItem('app.afterSignIn', '/qrScan/attendance')
  startApp()
  await signInAs('learner+a')
  useAskStore().selectTags = []
  await useLoginStore().logout()
  expect(useLoginStore().afterRouterPath).toBe('')
  expect(useAskStore().selectTags).toBeUndefined()
})

it('a sign-out ends the very session, whatever its token looks like', async () => {
  const login = useLoginStore()
  // The access token itself contains the "__" that joins it to its type. Only the first "__" may
  // be taken for the joint, or the backend would be asked to end a session `b==` or `a`.
  login.USER_SIGNIN({ expire: 60, tokenType: 'Bearer', accessToken: 'a__b==' })
  startApp()
  await useLoginStore().logout()
  expect(decodeURIComponent(backend().controls.received().at(-1)!.url)).toMatch(/\/token\/999\/a__b==$/)
})

it('a lapsed session is over, also for the next start, and leads back after the sign-in', async () => {
  await signInAs('learner+a')
  backend().demo.sessions.endAllOf('member-learner+a')
  await expect(whoAmI()).rejects.toThrow()
  // The request rejects without waiting for the way to the login page, so the route is polled.
  await vi.waitFor(() => expect(currentRoute().fullPath).toBe('/login?redirect=/home'))

  await whoAmI().catch(() => undefined)
  expect(authorizations().at(-1)).toBe('')
  startApp()
  expect(useLoginStore().isLogin).toBe(false)
})

// `/fullSearch` is open to everybody by its `auth: false`. A visitor therefore stays there, but
// someone whose session has just ended there is led to the login page and back.
it.each([
  { screen: '/fullSearch', isLearner: true, endsAt: '/login?redirect=/fullSearch' },
  { screen: '/fullSearch', isLearner: false, endsAt: '/fullSearch' },
])(
  'a refusal on $screen, for a learner $isLearner, ends at $endsAt',
  async ({ screen, isLearner, endsAt }) => {
    if (isLearner) await signInAs('learner+a')
    await openPath(screen)
    await useLoginStore().sessionRefused({ errorCode: '' })
    expect(currentRoute().fullPath).toBe(endsAt)
  },
)

it.each([
  { hasNewSession: false, endsAt: '/login?redirect=/home' },
  { hasNewSession: true, endsAt: '/home' },
])('a refusal on a start page, with a new session $hasNewSession, ends at $endsAt', async (given) => {
  await signInAs('learner+a')
  await openPath('/guide')
  // Not awaited: on a start page the refusal waits for the next screen, which comes only with
  // `openPath` below. The sign-out in it has already run when this line returns, so the session
  // opened next is a newer one, and the refusal leaves it alone.
  const isTold = useLoginStore().sessionRefused({ errorCode: '' })
  if (given.hasNewSession) {
    useLoginStore().USER_SIGNIN({ expire: 60, tokenType: 'Bearer', accessToken: 'next' })
  }
  await openPath('/home')
  await isTold
  expect(currentRoute().fullPath).toBe(given.endsAt)
})

it('the phone’s own side gets each new session, and listens no longer for who has gone', async () => {
  await signInAs('learner+a')
  expect(asked('setCookie')).toHaveLength(1)
  sessionStorage.setItem(wakeUpKey, 'true')
  await useLoginStore().sessionRefused({ errorCode: '' })
  // One call, from the refusal. The sign-in before it sent none, as nobody was signed in whose
  // listening had to end.
  expect(asked('voiceAs')).toEqual([['voiceAs', { params: ['stopWakeup'] }]])
  expect(sessionStorage.getItem(wakeUpKey)).toBeNull()
})

it('a late refusal of the former session leaves the new one alone', async () => {
  await signInAs('learner+a')
  let answer = (): void => undefined
  const until = new Promise<void>((resolve) => (answer = resolve))
  // Holds the 401 back until `answer` is called, so that it arrives when learner+b is already
  // signed in. The promise sets `answer` at once, while it is being created.
  backend().controls.trouble({ path: 'member/center', until, status: 401, times: 1 })
  const lateAnswer = whoAmI()
  await signInAs('learner+b')
  answer()
  await expect(lateAnswer).rejects.toThrow()
  expect(useLoginStore().isLogin).toBe(true)
})

// `knowUser` compares the new user with the remembered settings, which a lapsed session leaves in
// place. For learner+b the traces go, for learner+a they stay. With `isAskedBefore`,
// `refreshSettings` has compared first, and the second comparison must not clear again: `cleared`
// stays 1.
it.each([
  { next: 'learner+b', kept: [], traces: [null, null], cleared: 1 },
  { next: 'learner+b', kept: [], traces: [null, null], cleared: 1, isAskedBefore: true },
  { next: 'learner+a', kept: ['CourseList'], traces: ['learner+a', '300'], cleared: 0 },
  { next: 'learner+a', kept: ['CourseList'], traces: ['learner+a', '300'], cleared: 0, isAskedBefore: true },
])('after a lapsed session of learner+a, $next finds $kept', async (given) => {
  const { next, kept, traces, cleared, isAskedBefore } = given
  await signInAs('learner+a')
  useSysStore().keepAliveList = ['CourseList']
  localStorage.setItem('COURSE_WATERMAKING', 'learner+a')
  localStorage.setItem('localCurrentTime', '300')
  const login = useLoginStore()
  login.USER_SIGNOUT()
  vi.mocked(startPlugin).mockClear()

  const { sessions, company } = backend().demo
  const accessToken = sessions.open(company.findMember(next)!)
  // Goes round `doLoginAction`, which calls `CLEAR_KEEP_ROUTE` for whoever signs in. What is left
  // here depends on `knowUser` alone.
  login.USER_SIGNIN({ expire: 60, tokenType: 'Bearer', accessToken })
  // The network was back, or the home page open, before the sign-in had its answer.
  if (isAskedBefore) await login.refreshSettings()
  await login.getSettingAction({})

  expect(useSysStore().keepAliveList).toEqual(kept)
  expect(['COURSE_WATERMAKING', 'localCurrentTime'].map((key) => localStorage.getItem(key))).toEqual(traces)
  expect(asked('pushPlugin_clearLocalNotifications')).toHaveLength(cleared)
  expect(asked('pushPlugin_stopPush')).toEqual([])
  expect(root.global.currentUser?.name).toBe(next)
})

it('what a visitor looks at stays when the platform tells late, or not at all, who they are', async () => {
  await signInAs('learner+a')
  const login = useLoginStore()
  login.USER_SIGNOUT()
  const { sessions, company } = backend().demo
  const visitor = company.findMember('learner+b')!
  login.USER_SIGNIN({ expire: 60, tokenType: 'Bearer', accessToken: sessions.open(visitor) })
  // First what was learner+a's is dropped, then `changeUser` makes the visitor the known user.
  // From then on `knowUser` returns early, both after the failed settings request and after the
  // successful one, and the visitor's list stays.
  login.knowUser(visitor.id)
  changeUser(visitor)

  useSysStore().keepAliveList = ['OutsideCourse']
  backend().controls.trouble({ path: 'setting/config', status: 500, times: 1 })
  await expect(login.getRASSettingAction()).rejects.toThrow()
  await login.getRASSettingAction()
  expect(useSysStore().keepAliveList).toEqual(['OutsideCourse'])
})

it('a sign-in by WeChat binds the account once and brings push messages back', async () => {
  const login = useLoginStore()
  vi.mocked(shareClient).mockReturnValue({
    isInstalled: (answer: (isInstalled: boolean) => void) => answer(true),
    auth: (_scope: string, _state: string, done: (answer: object) => void) => done({ code: 'wx-1' }),
  } as never)

  await openPath('/login', { query: { redirect: '/ask' } })
  // The WeChat account is not bound yet, so the first try fails and leads to the page for binding,
  // with the learner's target kept in the query.
  await expect(doWechatLogin()).rejects.toThrow()
  expect(currentRoute().fullPath).toBe('/wechatLogin?redirect=/ask')
  await doWechatBind({
    weChat_code: 'wx-1',
    company_name: 'Orvane学堂',
    username: 'learner+wx',
    pword: 'learner123',
    login_method: 'login-by-user',
  })

  const answer = await doWechatLogin()
  login.USER_SIGNIN({
    expire: answer.expires_in,
    tokenType: answer.token_type,
    accessToken: answer.access_token,
  })
  await login.getSettingAction({})
  const pushCalls = vi
    .mocked(startPlugin)
    .mock.calls.map(([action]) => action)
    .filter((action) => action.startsWith('pushPlugin'))
  // `getSettingAction` first resumes push messages and then sets the alias. Only the last two
  // calls count, as earlier steps may have made some, too.
  expect(pushCalls.slice(-2)).toEqual(['pushPlugin_resumePush', 'pushPlugin_setTagsWithAlias'])
})

it('who comes back from WeChat without an answer can ask again', async () => {
  const answers: ((answer: object) => void)[] = []
  vi.mocked(shareClient).mockReturnValue({
    isInstalled: (answer: (isInstalled: boolean) => void) => answer(true),
    auth: (_scope: string, _state: string, done: (answer: object) => void) => answers.push(done),
  } as never)

  void doWechatLogin()
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  expect(isMasked.value).toBe(false)
  // Forgets the question of `doWechatLogin`, which stays without an answer, so that the two below
  // are counted from zero.
  answers.length = 0

  const codes: string[] = []
  for (const questions of [1, 2]) {
    void callWechatAction().then((code) => codes.push(code))
    await vi.waitFor(() => expect(answers).toHaveLength(questions))
  }
  // Both questions are answered, the older one first. Only the newest may give a code: `wx-0` is
  // dropped and `wx-1` arrives.
  answers.forEach((answer, index) => answer({ code: `wx-${index}` }))
  await vi.waitFor(() => expect(codes).toEqual(['wx-1']))
})

it('a lost password is replaced with a code by SMS', async () => {
  const { demo } = backend()
  const member = demo.company.findMember('13900000007')!
  const captchaKey = 'phone-7'
  demo.captchas.draw(captchaKey)
  const captcha = demo.captchas.textOf(captchaKey)!
  // Each step needs what the one before gave: the captcha yields the member's id and phone number,
  // the SMS to that number the code, and the code the `otp` that permits a new password.
  const { id, phoneNumber } = await confirmMemberAction({
    companyName: 'Orvane学堂',
    name: member.name,
    captcha,
    captchaKey,
  })
  await getMsgCodeAction({
    userid: id,
    organization_id: '',
    key: '',
    verificationType: 'phoneNumber',
    phoneNumber: phoneNumber!,
  })
  const { code } = demo.messages.sentTo(phoneNumber!).at(-1)!
  const { otp } = await validPhoneCodeAction({ userid: id, verificationCode: code })
  await resetPasswordAction({ otp: otp!, newPword: 'new-password-1' })
  expect(member.password).toBe('new-password-1')
})

it('whom the platform has signed out, the messenger signs in again only after a session of their own', async () => {
  messenger.isDingTalk = true
  // Stands in for leaving the page, and shows where the messenger's sign-in would have led.
  const leave = vi.spyOn(window.location, 'replace').mockReturnValue()
  const login = useLoginStore()
  await signInAs('learner+a')
  await openPath('/approvals')
  // This first refusal sets `renewal`, together with its reason. The second finds it there and
  // waits for the same one, so its empty code can't start a sign-in by the messenger.
  void login.sessionRefused({ errorCode: '90902' })
  // What the screen goes on asking for is refused without a reason.
  await login.sessionRefused({ errorCode: '' })
  expect(leave).not.toHaveBeenCalled()

  // A new session clears `renewal`. The next refusal has no forced reason and decides anew, and
  // this time the page leaves for the messenger's sign-in.
  await signInAs('learner+a')
  void login.sessionRefused({ errorCode: '' })
  await expect.poll(() => leave.mock.lastCall?.[0]).toContain('sns_authorize')
})
