/*
 * Lets members read and change their own details, and serves the lists they choose from. Some
 * values live on the shared member object, where other areas can see them; the rest is kept per
 * member in here, and edit-detail joins the two. A new phone number, or an e-mail address
 * replacing another, takes three calls in order: ask for a code, redeem it, then send the change.
 * The remaining routes give portraits and the tree of organizations.
 */
import type { Person, PersonChange, PersonDetail, Post } from '@/api/person'
import { childrenOf, type DemoMember } from '../company.ts'
import { pathOf } from '../files.ts'
import type { Area } from '../index.ts'
import { oneOf, only, pageOf, type Paged } from '../lists.ts'
import { perMember } from '../perMember.ts'
import { refuse } from '../refusal.ts'
import { drawPortrait } from '../staff.ts'
import { createWeChatAccounts } from './account.ts'

const root = '/api/v1/human'
/**
 * Answers both a code that doesn't match and a change whose receiver hasn't been proved.
 */
const wrongCode = 20134

/** The platform numbers them, and keeps a member's choice as the text that it was sent. */
const numbered = (...values: string[]): { id: number; value: string }[] =>
  values.map((value, place) => ({ id: place + 1, value }))
/**
 * Numbered from 1 by place, so 共青团员 is 2, and the starting detail in keptOf repeats that as '2'.
 * An entry put in front would give members' kept choices another meaning.
 */
const politicalStatuses = numbered('群众', '共青团员', '中共党员')
const credentialTypes = numbered('身份证', '护照', '外国人工作许可证')
/**
 * The keys are what the app sends as key to member-config/list. Other keys get an empty list.
 */
const lists: Partial<Record<string, { id: number; value: string }[]>> = {
  3: politicalStatuses,
  5: credentialTypes,
}

/**
 * The id holds kind, organization and place, as in position-华东销售部-1. Numbering starts anew for
 * each organization, so the name in the middle is what keeps ids apart.
 */
const posts = (kind: string, organizationName: string, names: string[]): Post[] =>
  names.map((name, index) => ({ id: `${kind}-${organizationName}-${index + 1}`, name, organizationName }))
const positions = [
  ...posts('position', '华东销售部', [
    '门店顾问',
    '资深门店顾问',
    '收银员',
    '陈列专员',
    '库存管理员',
    '店长助理',
    '店长',
    '区域督导',
    '大客户经理',
  ]),
  ...posts('position', '客户服务中心', [
    '热线客服',
    '在线客服',
    '投诉处理专员',
    '质检专员',
    '客服组长',
    '客服经理',
  ]),
  ...posts('position', '安全生产部', ['安全员', '消防管理员', '应急培训师', '安全工程师']),
  ...posts('position', '人力资源部', ['招聘专员', '培训专员', '薪酬专员', '员工关系专员', '人力资源经理']),
]
const jobs = posts('job', 'Orvane学堂', ['员工', '组长', '主管', '经理', '总监'])

/**
 * What the member object doesn't hold. nameUpdate tells that the account name has been changed
 * once already.
 */
type Kept = Pick<Person, 'sex' | 'nameUpdate'> & { detail: PersonDetail; position: Post; job: Post }

/** What members tell about themselves, and how they prove a phone number or an e-mail address. */
export const area: Area = (app, { company, files, messages, of, sessions }) => {
  const weChatAccounts = of(createWeChatAccounts)
  const keptOf = perMember((): Kept => ({
    position: positions[0]!,
    job: jobs[0]!,
    detail: {
      summary: '每天进步一点点',
      politicalizationId: '2',
      politicalizationName: '共青团员',
    },
  }))

  app.get(`${root}/member/edit-detail`, (request): Person => {
    const member = sessions.memberOf(request)
    const { id, fullName, name, phone, email, organization, companyOrganization } = member
    const { sex, nameUpdate, detail, position, job } = keptOf(member)
    // The accounts lead from union id to member, so this searches them backwards by the owner. The
    // empty array leaves unionId undefined for a member without one.
    const [unionId] = [...weChatAccounts].find(([, owner]) => owner === member) ?? []
    return {
      id,
      fullName,
      name,
      sex,
      phoneNumber: phone,
      email,
      organization,
      compOrganization: companyOrganization && only(companyOrganization, 'name'),
      nameUpdate,
      unionId,
      majorPositionId: position.id,
      majoyPosition: only(position, 'name'),
      job: only(job, 'id', 'name'),
      memberDetail: { ...detail, headPortraitPath: member.headPortraitPath },
    }
  })

  app.put<{ Body: Record<string, string> }>(`${root}/member/update-person`, (request) => {
    const member = sessions.memberOf(request)
    // The body arrives as plain text values, which is why change turns sex into a number and
    // compares ids as strings.
    change(member, request.body as PersonChange & { summary?: string })
    return {}
  })

  function change(member: DemoMember, form: PersonChange & { summary?: string }): void {
    const { phoneNumber, newEmail, politicalizationId, credentialType, headPortrait } = form
    const kept = keptOf(member)
    const { detail } = kept
    // Whoever has no address yet gives one without a proof.
    const unproved = [phoneNumber, member.email && newEmail].filter((to) => to && !provedBy(member).has(to))
    // Stands before the first assignment, so an unproved phone number or address leaves the member
    // as they were.
    if (unproved.length) refuse(wrongCode)

    if (form.account) {
      // The account name can be changed once. A name in use is refused too, and the member's own
      // present one counts as in use.
      if (kept.nameUpdate || company.members.some(({ name }) => name === form.account)) refuse(90110)
      member.name = form.account
      kept.nameUpdate = true
    }
    if (form.organizationId) {
      // Takes over only id and name, not the whole node of the tree.
      const { id, name } = oneOf(company.organizations, form.organizationId)
      member.organization = { id, name }
    }
    if (form.majorPositionId) kept.position = oneOf(positions, form.majorPositionId)
    if (form.jobId) kept.job = oneOf(jobs, form.jobId)
    if (form.name) member.fullName = form.name
    if (form.sex !== undefined) kept.sex = Number(form.sex)
    if (phoneNumber) member.phone = phoneNumber
    if (newEmail) member.email = newEmail
    // The form names an uploaded file by its id, and the member keeps the path to it. An unknown
    // id is refused with 404.
    if (headPortrait) member.headPortraitPath = pathOf(files.find(headPortrait) ?? refuse(3, 404))
    if (politicalizationId) {
      detail.politicalizationId = politicalizationId
      detail.politicalizationName = politicalStatuses.find(
        ({ id }) => String(id) === politicalizationId,
      )?.value
    }
    if (credentialType) {
      detail.credentialType = credentialType
      detail.credentialTypeName = credentialTypes.find(({ id }) => String(id) === credentialType)?.value
    }
    // Checked against undefined, so that an empty text can clear the number, while a form without
    // the field leaves it.
    if (form.credentialValue !== undefined) detail.credentialValue = form.credentialValue
    // As on the platform: what isn't sent is gone.
    detail.summary = form.summary ?? ''
  }

  app.get<{ Querystring: { key: string } }>(`${root}/member-config/list`, (request) => {
    sessions.memberOf(request)
    return lists[request.query.key] ?? []
  })

  app.get<Paged>(`${root}/position/select-position`, (request) => pageOf(positions, request.query))
  app.get<Paged>(`${root}/job/select-job`, (request) => pageOf(jobs, request.query))

  app.get<{ Params: { file: string } }>('/app/portraits/:file', (request, reply) =>
    reply.type('image/svg+xml').send(drawPortrait(request.params.file) ?? refuse(900005, 404)),
  )

  /* The firm's tree */

  const tree = '/api/v1/system/organization'
  // Climbs from an organization to the top and lists its ancestors from the top down, without the
  // organization itself. For C under B under A it gives A, B; the route then adds depth 1 and 2.
  // An organization without a parent gives an empty list.
  const wayTo = (id: string): { id: string; name: string }[] => {
    const { parentId } = oneOf(company.organizations, id)
    if (!parentId) return []
    const { name } = oneOf(company.organizations, parentId)
    return [...wayTo(parentId), { id: parentId, name }]
  }
  app.get<{ Querystring: { organizationId: string } }>(`${tree}/get-all-parent-orginization`, (request) =>
    wayTo(request.query.organizationId).map((parent, index) => ({ ...parent, depth: index + 1 })),
  )
  app.get<{ Querystring: { parentId: string } }>(`${tree}/find-children`, (request) =>
    childrenOf(company, request.query.parentId).map((node) => only(node, 'id', 'name', 'isParent')),
  )

  /* Codes: the last receiver's counts, and what came back from there is proved. */

  const askedBy = perMember(() => ({ to: '' }))
  // A set, so that a phone number and an address proved one after the other both count when the
  // form is sent.
  const provedBy = perMember(() => new Set<string>())

  app.get<{ Querystring: { phoneNumber: string } }>(`${root}/member/check-phone-captcha`, (request) => {
    // Remembers the receiver, because the validating call brings only the code. Phone and e-mail
    // share this one place, so asking for another code replaces the receiver.
    askedBy(sessions.memberOf(request)).to = request.query.phoneNumber
    messages.sendCode(request.query.phoneNumber, 'Code for a new phone number', 4)
    return { key: 1 }
  })
  app.get<{ Querystring: { email: string } }>(`${root}/member/check-email-captcha`, (request) => {
    askedBy(sessions.memberOf(request)).to = request.query.email
    messages.sendCode(request.query.email, 'Code for a new e-mail address', 4)
    return { key: 1 }
  })
  // One handler does for both, since the remembered receiver may be a number or an address.
  for (const path of ['app-validate-code', 'email-validate-code']) {
    app.get<{ Querystring: { passCaptcha: string } }>(`${root}/member/${path}`, (request) => {
      const member = sessions.memberOf(request)
      const { to } = askedBy(member)
      if (!messages.redeem(to, request.query.passCaptcha)) refuse(wrongCode)
      // Reached only when the code was right. It proves the receiver that was asked for, so the
      // form must send exactly the same text.
      provedBy(member).add(to)
      return {}
    })
  }
}
