/*
 * Registers the account routes of the demo backend on the app it is given and keeps their state in
 * maps that live as long as the area. Most ways in end in answerFor, which opens a session; the
 * links from other systems open theirs through openOutside. A forgotten password runs through
 * several routes: the member is confirmed, a mail or SMS goes out, and a one-time pass then
 * permits the new password. Registration needs its SMS code first and may wait for approval.
 * Failing input leaves a handler through a refusal with a numeric code.
 */
import type { FastifyReply, FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'
import type { AppConfig } from '@/api/appConfig'
import type {
  ConfirmForm,
  LostMember,
  OutsideSession,
  RegistrationForm,
} from '../../../src/api/accountSetup.ts'
import type { SignInAnswer } from '../../../src/api/account.ts'
import type { RegisterRule } from '../../../src/api/ruleTable.ts'
import { cookieOf, originOf } from '../visitor.ts'
import { childrenOf, publicRecord, type DemoMember } from '../company.ts'
import type { Area } from '../index.ts'
import { only } from '../lists.ts'
import { Refusal, refuse } from '../refusal.ts'
import type { Sessions } from '../sessions.ts'

const root = '/oauth/api/v1'
/**
 * 604800 seconds. It is only what the answers tell the client about the session's length; it is
 * not handed to sessions.open.
 */
const sessionSeconds = 7 * 24 * 3600
/** From so many refused sign-ins in a row on, the captcha is asked for. */
const captchaFrom = 3

type Form = Record<string, string>

/** Members by their WeChat account, for which its code stands here. */
export const createWeChatAccounts = (): Map<string, DemoMember> => new Map()

/** Signing in and out, lost passwords, registration, WeChat. */
export const area: Area = (app, demo) => {
  const { captchas, commands, company, inClear, messages, of, rules, sessions } = demo
  /** Refused sign-ins in a row, by account name. */
  const refusals = new Map<string, number>()
  const weChatAccounts = of(createWeChatAccounts)
  /** Members who may set a new password, by one-time pass. */
  const passes = new Map<string, DemoMember>()
  /** Registrations that an administrator has to approve. */
  const waiting = new Map<string, () => unknown>()

  // The pass stands for the member until takePassword uses it up or the forgetPasses command
  // removes it. No clock ends it.
  const passFor = (member: DemoMember): string => {
    const otp = randomUUID()
    passes.set(otp, member)
    return otp
  }

  // The full and the short name both count, compared exactly, so a difference in case or a stray
  // space is refused.
  const isOurs = (companyName: string): boolean =>
    [company.organization.name, company.organization.shortName].includes(companyName)
  const open = (member: DemoMember): SignInAnswer => answerFor(member, sessions)
  // A key in the form wins over the cookie. An empty key falls back to the cookie too, because ||
  // is used and not ??.
  const isCaptchaRight = (request: FastifyRequest, form: Form): boolean =>
    captchas.matches(form.captchaKey || cookieOf(request, 'demo-captcha'), form.captcha ?? '')

  app.post<{ Body: Form }>(`${root}/app-login-match-phone`, (request) => {
    const form = inClear(request.body)
    const account = form.username ?? ''
    if (!isOurs(form.company_name ?? '')) refuse(90123)

    // With 0, 1 or 2 refusals behind it, an account needs no captcha. The third wrong password
    // stores 3 and already answers showCaptcha: true, so the fourth attempt has to bring one.
    const refused = refusals.get(account) ?? 0
    if (refused >= captchaFrom) {
      // Both captcha refusals leave before the counter is touched: a missing or misread picture
      // does not add to the refused sign-ins. The two codes let the client tell "asked for" from
      // "wrong".
      if (!form.captcha) refuse(90121)
      if (!isCaptchaRight(request, form)) refuse(90118)
    }
    const member = company.findMember(account)
    // For an unknown account without a password this compares undefined with undefined and yields
    // true, which is why the next condition tests the member as well.
    const isRight =
      form.login_method === 'login-by-mobile'
        ? messages.redeem(member?.phone ?? '', form.pword ?? '')
        : member?.password === form.pword
    if (!member || !isRight) {
      // Unknown names are counted as well, and they get the same code as a wrong password.
      refusals.set(account, refused + 1)
      throw new Refusal(400, { errorCode: 90106, extend: { showCaptcha: refused + 1 >= captchaFrom } })
    }
    // Only refusals in a row count, so one success starts again at zero.
    refusals.delete(account)
    return open(member)
  })

  // Reads the same counter that signing in writes. A name that was never refused, or that has
  // signed in since, gives 0.
  app.get<{ Querystring: Form }>(`${root}/token/app-error-count`, (request) => ({
    errorCount: refusals.get(request.query.username ?? '') ?? 0,
  }))

  app.post<{ Params: { token: string } }>(`${root}/token/:clientId/:token?`, (request) => {
    sessions.end(request.params.token)
    return {}
  })

  app.post(`${root}/login-record`, (request) => {
    sessions.memberOf(request)
    return {}
  })

  /* Captchas: a cookie ties the picture to its browser or, where none can, a key. */

  app.get<{ Querystring: Form }>(`${root}/captcha-complex`, (request, reply: FastifyReply) => {
    // The key comes from the query, else from the cookie, else it is new. Whoever sends the answer
    // later must present the same key, since isCaptchaRight looks the text up by it.
    const key = request.query.captchaKey || cookieOf(request, 'demo-captcha') || randomUUID()
    // A client that brings its own key gets no cookie. For the others the header repeats an
    // existing key or hands over the new one.
    if (!request.query.captchaKey) void reply.header('Set-Cookie', `demo-captcha=${key}; Path=/`)
    // Without no-store a browser could show a cached picture while the text kept under the key
    // belongs to a newer one.
    return reply.type('image/svg+xml').header('Cache-Control', 'no-store').send(captchas.draw(key))
  })
  // Gives out a key only. Its picture is drawn once the client asks captcha-complex for it with
  // captchaKey.
  app.get(`${root}/captcha-complex-ios`, () => ({ captchaKey: randomUUID() }))

  /* SMS codes and lost passwords */

  app.post<{ Body: Form }>(`${root}/app-dynamic-password`, (request) => {
    const { username = '', company_name = '' } = request.body
    if (!isOurs(company_name)) refuse(90123)
    // An unknown account and a member without a phone end alike, in 90130, before a code is sent.
    const phone = company.findMember(username)?.phone
    if (!phone) return refuse(90130)
    messages.sendCode(phone, 'Sign-in code')
    return { phoneNumber: masked(phone) }
  })

  // The first step of a lost password. The id it returns is what the client passes on as userid,
  // and the contacts are left out of the answer where the member has none.
  app.post<{ Body: ConfirmForm }>(`${root}/app-confirm-member`, (request): LostMember => {
    if (!isOurs(request.body.companyName)) refuse(90123)
    if (!isCaptchaRight(request, request.body)) refuse(90118)
    const member = company.findMember(request.body.name)
    if (!member) return refuse(90130)
    return {
      id: member.id,
      name: member.name,
      organizationId: member.organization.id,
      ...(member.phone && { phoneNumber: member.phone }),
      ...(member.email && { email: member.email }),
      // Who can be reached in two ways chooses one.
      tempField: !member.email ? 'phoneNumber' : !member.phone ? 'email' : undefined,
    }
  })

  app.post<{ Body: Form }>(`${root}/verification-code`, (request) => {
    const member = company.members.find(({ id }) => id === request.body.userid)
    const isByMail = request.body.verificationType === 'email'
    // Whatever is not 'email' counts as the phone. A member who lacks the chosen contact is
    // refused instead of being reached the other way.
    const to = isByMail ? member?.email : member?.phone
    if (!member || !to) return refuse(90130)
    const page = `${originOf(request)}/demo-backend/new-password?otp=`
    // The mailed link already carries the pass. The SMS carries just a code, which
    // validate-phone-code exchanges for a pass, so both ways meet in takePassword.
    if (isByMail) messages.sendLink(to, 'Choose a new password', page + passFor(member))
    else messages.sendCode(to, 'Code for a new password')
    return {}
  })

  app.post<{ Body: Form }>(`${root}/validate-phone-code`, (request) => {
    const member = company.members.find(({ id }) => id === request.body.userid)
    // The member is tested first because redeem needs the phone number. An unknown id and a wrong
    // code give the same refusal.
    if (!member || !messages.redeem(member.phone, request.body.verificationCode ?? '')) return refuse(20134)
    return { otp: passFor(member) }
  })

  // Serves both the app's reset route and the mailed page's form, which is why that form names its
  // fields otp and newPword. A pass that is unknown, used or expired is refused with 20134.
  const takePassword = (request: FastifyRequest<{ Body: { otp: string; newPword: string } }>): object => {
    const member = passes.get(request.body.otp)
    if (!member) return refuse(20134)
    // Removing the pass makes it count once: a second request with it finds no member.
    passes.delete(request.body.otp)
    member.password = request.body.newPword
    return {}
  }
  app.post(`${root}/reset-password`, takePassword)
  commands.set('forgetPasses', {
    says: "Let a member's permission to choose a new password expire",
    asks: { account: '' },
    does: ({ account = '' }) => {
      const forgetful = company.findMember(account)
      // Members are compared as objects, so all the passes of one member go. An unknown account
      // gives undefined, which equals no stored member, and nothing is deleted. A Map allows
      // deleting while it is being iterated.
      for (const [otp, member] of passes) if (member === forgetful) passes.delete(otp)
    },
  })

  /** Where the mailed link leads: a page of the platform's own. */
  app.get<{ Querystring: { otp: string } }>('/demo-backend/new-password', (request, reply) =>
    reply.type('text/html').send(`<!doctype html><meta charset="utf-8"><title>New password</title>
<form method="post"><input type="hidden" name="otp" value="${request.query.otp.replace(/[^\w-]/g, '')}">
<label>New password <input name="newPword" type="password"></label><button>Save</button></form>`),
  )
  app.post('/demo-backend/new-password', takePassword)

  app.post<{ Body: Form }>('/api/v1/human/member/update-person-pwd', (request) => {
    const member = sessions.memberOf(request)
    member.password = inClear(request.body).pword ?? ''
    member.initSetting = 1
    return {}
  })

  /* Registration */

  app.post<{ Body: Form }>(`${root}/register-verification-code`, (request) => {
    const form = inClear(request.body)
    if (!isOurs(form.companyName ?? '')) refuse(90123)
    if (!isCaptchaRight(request, form)) refuse(90118)
    // There is no member yet, so the code is tied to the bare phone number. app-register redeems
    // it with the same number.
    messages.sendCode(form.phoneNumber ?? '', 'Registration code')
    return {}
  })

  app.post<{ Body: Form }>(`${root}/app-register`, (request) => {
    const form = inClear(request.body) as RegistrationForm
    const isTaken = (name: string): boolean =>
      company.members.some((member) => [member.name, member.phone].includes(name))
    // Name and number are each compared with both names and phones, so nobody can take as a name
    // what another member has as a phone number. Signing in looks a member up by one string, which
    // must stay unambiguous.
    if (isTaken(form.name) || isTaken(form.phoneNumber)) refuse(90110)
    const organization = company.organizations.find(({ code }) => code === form.organizationCode)
    if (!organization) return refuse(3)
    // Last: whoever is refused for another reason keeps the code.
    if (!messages.redeem(form.phoneNumber, form.captcha)) refuse(20134)
    const { name, fullName, pword: password, phoneNumber: phone } = form
    // Kept as a function so that the same step can run at once or later, on approval, with the
    // form's values held in between.
    const join = (): unknown => company.addMember({ name, fullName, password, phone, organization })
    // Without a rule text the object is empty, audit_register is undefined and Number gives NaN,
    // so the member joins at once. Both 1 and '1' make the registration wait.
    const rule = JSON.parse(rules.textOf('REGISTER_CONFIG', request) ?? '{}') as RegisterRule
    if (Number(rule.audit_register) === 1) waiting.set(name, join)
    else join()
    return {}
  })
  commands.set('approveRegistration', {
    says: 'Approve a registration that waits',
    asks: { account: '' },
    does: ({ account }) => {
      // An account that is not waiting is passed over. Deleting the entry afterwards keeps a
      // second approval from adding the member twice.
      waiting.get(account!)?.()
      waiting.delete(account!)
    },
  })

  app.get<{ Querystring: { name: string } }>('/api/v1/oauth/get-root-id-by-name', (request) => {
    const [rootOrganization] = company.organizations
    // The first organization in the list is taken as the root, so its position matters. A foreign
    // name gets null here, not a refusal.
    return isOurs(request.query.name) ? { id: rootOrganization!.id, code: rootOrganization!.code } : null
  })

  app.get<{ Querystring: { orgId: string } }>('/api/v1/oauth/org-find-childs', (request) =>
    childrenOf(company, request.query.orgId),
  )

  /* WeChat */

  app.post<{ Body: Form }>(`${root}/app-login-weChat`, (request) => {
    const member = weChatAccounts.get(inClear(request.body).weChat_code ?? '')
    // Works only after one of the two binding routes has stored the code.
    return member ? open(member) : refuse(90144)
  })

  app.post<{ Body: Form }>(`${root}/app-weChat-binding-login`, (request) => {
    const form = inClear(request.body)
    const member = company.findMember(form.username ?? '')
    if (!isOurs(form.company_name ?? '')) refuse(90123)
    if (!member || member.password !== form.pword) return refuse(90106)
    // Stored only once company and password have passed. A code that was bound before now leads to
    // this member instead.
    weChatAccounts.set(form.weChat_code ?? '', member)
    return open(member)
  })

  app.post<{ Body: Form }>(`${root}/app-weChat-binding`, (request) => {
    weChatAccounts.set(request.body.weChat_code ?? '', sessions.memberOf(request))
    return {}
  })

  app.post(`${root}/weChat-untying`, (request) => {
    const member = sessions.memberOf(request)
    // Several codes may lead to one member, so the loop looks at all entries instead of stopping
    // at the first.
    for (const [code, owner] of weChatAccounts) if (owner === member) weChatAccounts.delete(code)
    return {}
  })

  /* Links from other systems: the account's name stands for the other system's token. */

  const openOutside = (account: string): OutsideSession & { member: unknown } => {
    const member = company.findMember(account)
    if (!member) return refuse(20134)
    // Opened only after the member is found, so a refused link leaves no session behind.
    const accessToken = { token: sessions.open(member), expiresIn: sessionSeconds }
    return { accessToken, member: publicRecord(member) }
  }
  app.post<{ Body: { token: string } }>('/api/v1/security-center/auth-registered', (request) =>
    only(openOutside(request.body.token), 'accessToken'),
  )
  app.get<{ Params: { token: string } }>('/api/v1/content/course-info/log-in/:id/:code/:token', (request) =>
    openOutside(request.params.token),
  )
  app.get<{ Querystring: { resourceId: string } }>('/api/v1/content/resource/auth/check', (request) => {
    sessions.memberOf(request)
    // The resource id 'closed' is the one that shows the refusal; any other id passes.
    return request.query.resourceId === 'closed' ? refuse(80100) : {}
  })

  /* The app's versions, and whose name visitors get */

  app.get('/app/app-config.json', (): AppConfig => ({
    iosversion: '2.2.5',
    androidversion: '2.2.5',
    iosaddrs: 'https://store.example/learn',
    androidaddrs: 'https://learn.example/learn.apk',
    guestFlag: 'false',
    guestInfo: { account: 'guest', company: 'Orvane学堂' },
  }))

  /* Who asks for a payment has to say the password, once a session. */

  const identified = new Set<string>()
  // Answers true once the password has been confirmed for this member, and false before.
  app.get('/api/v1/human/identity/need-check', (request) => identified.has(sessions.memberOf(request).id))
  app.put<{ Body: Form }>('/api/v1/human/face/accessSecret-validate', (request) => {
    const member = sessions.memberOf(request)
    const isRight = inClear(request.body).accessSecret === member.password
    // A wrong password answers status 0 but does not take back an earlier confirmation.
    if (isRight) identified.add(member.id)
    return { status: isRight ? 1 : 0 }
  })
}

/** What every way of signing in answers. */
export function answerFor(member: DemoMember, sessions: Sessions): SignInAnswer {
  return {
    access_token: sessions.open(member),
    token_type: 'Bearer',
    expires_in: sessionSeconds,
    userid: member.id,
  }
}

/**
 * Keeps the first three characters and everything from the eighth on: 13900000042 becomes
 * 139****0042.
 */
function masked(phone: string): string {
  return `${phone.slice(0, 3)}****${phone.slice(7)}`
}
