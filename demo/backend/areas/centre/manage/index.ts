import type { FastifyRequest } from 'fastify'
import type { ApprovalKind, ApprovalRecord, Approver } from '@/api/centre/approvals'
import type { Subordinate } from '@/api/centre/subordinates'
import type { DemoMember } from '../../../company.ts'
import type { Area } from '../../../index.ts'
import { eachAs, only, pageOf, someOf, type ById, type Paged } from '../../../lists.ts'
import { refuse } from '../../../refusal.ts'
import { createApprovals } from './approvals.ts'
import { createLecturers } from './lecturer.ts'
import { createPositions } from './positions.ts'
import { createSubordinates } from './subordinates.ts'

const root = '/api/v1/profile'

/** What members lead, teach and decide. */
export const management: Area = (app, { commands, company, of, sessions }) => {
  /* Requests */

  const approvals = of(createApprovals)

  app.get<ById>(`${root}/approval/userWorkFlowCount/:id`, (request): Record<ApprovalKind, number> => {
    const member = sessions.memberOf(request)
    const count = (kind: ApprovalKind): number => approvals.listOf(member, kind).length
    return { unApproved: count('unApproved'), approved: count('approved'), orginal: count('orginal') }
  })
  app.get<Paged & { Querystring: { type: ApprovalKind } }>(`${root}/approval/list`, (request) =>
    eachAs(
      pageOf(approvals.listOf(sessions.memberOf(request), request.query.type), request.query),
      ({ createTime: _createTime, ...approval }) => approval,
    ),
  )
  app.get<{ Querystring: { processinessId: string } }>(`${root}/approval/ifExistTask`, (request) =>
    approvals.isWaitingFor(sessions.memberOf(request), request.query.processinessId),
  )
  app.get<ById>(`${root}/approval/desc/:id`, (request): ApprovalRecord => {
    const record = approvals.find(sessions.memberOf(request), request.params.id)
    return only(record, 'status', 'bussineId', 'startUser', 'startUserDepartmentName', 'startTime', 'nodes')
  })
  app.get<{ Querystring: Record<'processinessId' | 'approvalDesc' | 'type', string> }>(
    `${root}/approval/operate`,
    (request) => {
      const { processinessId, approvalDesc, type } = request.query
      approvals.decide(sessions.memberOf(request), processinessId, type === '1', approvalDesc)
      return {}
    },
  )
  app.get<{ Querystring: { businessId: string } }>(`${root}/approval/revoke`, (request) => {
    approvals.withdraw(sessions.memberOf(request), request.query.businessId)
    return {}
  })
  app.post<{ Body: { ids?: string } }>(`${root}/approval/members`, (request): Approver[] => {
    sessions.memberOf(request)
    return someOf(company.members, request.body.ids).map(
      ({ fullName, headPortraitPath, companyOrganization }) => ({
        fullName,
        memberDetail: { headPortraitPath },
        organization: { companyName: companyOrganization?.name },
      }),
    )
  })
  commands.set('requestCourse', {
    says: 'A colleague asks for a course',
    asks: { account: 'learner', courseId: 'first-week' },
    does: ({ account = '', courseId = '' }) => {
      const applicant = company.findMember(account)
      if (applicant) approvals.ask(applicant, courseId)
    },
  })

  /* People */

  const subordinatesOf = of(createSubordinates)
  app.get<Paged & { Querystring: { name?: string } }>('/api/v1/human/member-superior', (request) => {
    const { name = '' } = request.query
    const found = subordinatesOf(sessions.memberOf(request))
      .filter(({ fullName }) => fullName.includes(name))
      .map(({ fullName, organization }): Subordinate => ({
        memberName: fullName,
        organizationName: organization.name,
      }))
    return pageOf(found, request.query)
  })

  /* What a job asks for */

  const positions = of(createPositions)

  app.get(`${root}/jobs/list`, (request) => positions.ofMember(sessions.memberOf(request)) ?? null)
  app.get<{ Querystring: { id: string } }>(
    `${root}/jobs/detail`,
    (request) => positions.find(request.query.id) ?? null,
  )
  app.post<{ Body: { ids: string } }>(`${root}/jobs/courseList`, (request) =>
    positions.progressOf(sessions.memberOf(request), request.body.ids.split(',')),
  )
  app.post<{ Body: { ids: string } }>(`${root}/jobs/courseProgressList`, (request) =>
    positions.named(request.body.ids.split(',')),
  )

  /* Lecturers */

  const lecturers = of(createLecturers)
  const lecturerOf = (request: FastifyRequest): DemoMember | undefined => {
    const member = sessions.memberOf(request)
    return member.roles.includes('lecturer') ? member : undefined
  }

  app.get(`${root}/lecturer/info`, (request) => {
    const member = lecturerOf(request)
    return member ? { ...lecturers.cardOf(member), headPortraitPath: member.headPortraitPath } : null
  })
  app.post<{ Body: { remark: string; remarkRich: string } }>(`${root}/lecturer/remark`, (request) => {
    const { remark: content, remarkRich: contentRich } = request.body
    Object.assign(lecturers.cardOf(lecturerOf(request) ?? refuse(3, 403)), { content, contentRich })
    return {}
  })
  for (const [path, lecturesOf] of [
    ['activity', lecturers.coming],
    ['history', lecturers.past],
  ] as const) {
    app.get<Paged>(`${root}/lecturer/${path}`, (request) => {
      const member = lecturerOf(request)
      return pageOf(member ? lecturesOf(member) : [], request.query)
    })
  }
}
