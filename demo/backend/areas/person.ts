import type { Person, PersonChange, PersonDetail } from '@/api/person'
import type { DemoMember } from '../company.ts'
import { pathOf } from '../files.ts'
import type { Area } from '../index.ts'
import { perMember } from '../perMember.ts'
import { refuse } from '../refusal.ts'

const root = '/api/v1/human'
const wrongCode = 20134

const politicalStatuses = [
  { id: 'masses', value: '群众' },
  { id: 'youth-league', value: '共青团员' },
  { id: 'party', value: '中共党员' },
]
const credentialTypes = [
  { id: 'identity-card', value: '身份证' },
  { id: 'passport', value: '护照' },
  { id: 'work-permit', value: '外国人工作许可证' },
]
const lists: Partial<Record<string, { id: string; value: string }[]>> = {
  3: politicalStatuses,
  5: credentialTypes,
}

type Kept = Pick<Person, 'sex'> & { detail: PersonDetail }

/** What members tell about themselves, and how they prove a phone number or an e-mail address. */
export const area: Area = (app, { files, messages, sessions }) => {
  const keptOf = perMember((): Kept => ({
    detail: {
      summary: '每天进步一点点',
      politicalizationId: 'youth-league',
      politicalizationName: '共青团员',
    },
  }))

  app.get(`${root}/member/edit-detail`, (request): Person => {
    const member = sessions.memberOf(request)
    const { id, fullName, name, phone, email, organization, companyOrganization } = member
    const { sex, detail } = keptOf(member)
    return {
      id,
      fullName,
      name,
      sex,
      phoneNumber: phone,
      email,
      organization,
      compOrganization: companyOrganization,
      majoyPosition: { name: '门店顾问' },
      job: { name: '员工' },
      memberDetail: { ...detail, headPortraitPath: member.headPortraitPath },
    }
  })

  app.put<{ Body: Record<string, string> }>(`${root}/member/update-person`, (request) => {
    const member = sessions.memberOf(request)
    change(member, request.body as PersonChange & { summary?: string })
    return {}
  })

  function change(member: DemoMember, form: PersonChange & { summary?: string }): void {
    const { phoneNumber, newEmail, politicalizationId, credentialType, headPortrait } = form
    const kept = keptOf(member)
    const { detail } = kept
    for (const to of [phoneNumber, newEmail]) if (to && !provedBy(member).has(to)) refuse(wrongCode)

    if (form.name) member.fullName = form.name
    if (form.sex !== undefined) kept.sex = Number(form.sex)
    if (phoneNumber) member.phone = phoneNumber
    if (newEmail) member.email = newEmail
    if (headPortrait) member.headPortraitPath = pathOf(files.find(headPortrait) ?? refuse(3, 404))
    if (politicalizationId) {
      detail.politicalizationId = politicalizationId
      detail.politicalizationName = politicalStatuses.find(({ id }) => id === politicalizationId)?.value
    }
    if (credentialType) {
      detail.credentialType = credentialType
      detail.credentialTypeName = credentialTypes.find(({ id }) => id === credentialType)?.value
    }
    if (form.credentialValue !== undefined) detail.credentialValue = form.credentialValue
    // As on the platform: what isn't sent is gone.
    detail.summary = form.summary ?? ''
  }

  app.get<{ Querystring: { key: string } }>(`${root}/member-config/list`, (request) => {
    sessions.memberOf(request)
    return lists[request.query.key] ?? []
  })

  /* Codes: the last receiver's counts, and what came back from there is proved. */

  const askedBy = perMember(() => ({ to: '' }))
  const provedBy = perMember(() => new Set<string>())

  app.get<{ Querystring: { phoneNumber: string } }>(`${root}/member/check-phone-captcha`, (request) => {
    askedBy(sessions.memberOf(request)).to = request.query.phoneNumber
    messages.sendCode(request.query.phoneNumber, 'Code for a new phone number')
    return { key: 1 }
  })
  app.get<{ Querystring: { email: string } }>(`${root}/member/check-email-captcha`, (request) => {
    askedBy(sessions.memberOf(request)).to = request.query.email
    messages.sendCode(request.query.email, 'Code for a new e-mail address')
    return { key: 1 }
  })
  for (const path of ['app-validate-code', 'email-validate-code']) {
    app.get<{ Querystring: { passCaptcha: string } }>(`${root}/member/${path}`, (request) => {
      const member = sessions.memberOf(request)
      const { to } = askedBy(member)
      if (!messages.redeem(to, request.query.passCaptcha)) refuse(wrongCode)
      provedBy(member).add(to)
      return {}
    })
  }
}
