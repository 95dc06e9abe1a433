import { randomUUID } from 'node:crypto'
import type { Candidate, ClassNomination, OrganizationNode } from '@/api/class/nominations'
import { classPaths } from '@/api/class/paths'
import type { ReportSource } from '@/api/class/teaching'
import type { DemoMember } from '../../company.ts'
import type { Area, Demo } from '../../index.ts'
import { type ById, type Paged } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { day } from '../../time.ts'
import { createClasses } from './classes.ts'

import { at, path } from './routes.ts'

export type Nominations = {
  open: (member: DemoMember, id: string) => ClassNomination
  /** The departments that put people forward for a class. */
  sourcesOf: (member: DemoMember, classId: string) => ReportSource[]
}

/** Departments put colleagues forward; each member has a list of their own to fill. */
export function createNominations({ company, of }: Demo): Nominations {
  const classes = of(createClasses)
  const aid = classes.find(({ id }) => id === 'class-first-aid')!
  const nominationOf = (id: string, organizationId: string, status: number): ClassNomination => ({
    id,
    classId: aid.id,
    classInfo: { ...aid, categoryName: '安全技能' },
    status,
    reportNum: 3,
    reportNumFinish: 1,
    endTime: Date.now() + (status === 2 ? -1 : 3) * day,
    organizationId,
    students: [{ id: `${id}-first`, member: { id: 'stranger-40', fullName: '赵小满' } }],
  })
  const listOf = perMember(() => [
    nominationOf('report-0', 'dept-sales', 0),
    nominationOf('report-1', 'dept-service', 1),
    nominationOf('report-2', 'dept-people', 2),
  ])
  return {
    open: (member, id) => listOf(member).find((nomination) => nomination.id === id) ?? refuse(900005, 404),
    sourcesOf: (member, classId) =>
      listOf(member)
        .filter((nomination) => nomination.classId === classId)
        .map(({ id, organizationId, reportNum, reportNumFinish }) => ({
          id,
          organization: company.departments.find((department) => department.id === organizationId)!,
          reportNum,
          reportNumFinish,
        })),
  }
}

export const area: Area = (app, demo) => {
  const { company, of, sessions } = demo
  const nominations = of(createNominations)

  app.get<ById>(at(classPaths.classReportDetails), (request) =>
    nominations.open(sessions.memberOf(request), request.params.id),
  )
  const candidates = Array.from({ length: 45 }, (_, index): Candidate => ({
    id: `stranger-${index + 40}`,
    fullName: `${'赵钱孙李周吴郑王'[index % 8]}${['小满', '文博', '静怡', '一鸣', '远'][index % 5]}`,
    name: `u${String(index + 40).padStart(5, '0')}`,
  }))
  app.get<{ Querystring: { fullName?: string; organizationId: string } } & Paged>(
    path(classPaths.classReportAddPerson),
    (request) => {
      sessions.memberOf(request)
      const { fullName = '', page = '1', pageSize = '10' } = request.query
      const first = (Number(page) - 1) * Number(pageSize)
      return candidates
        .filter((candidate) => candidate.fullName.includes(fullName))
        .slice(first, first + Number(pageSize))
    },
  )
  app.put<ById & { Body: { memberIds: string } }>(at(classPaths.classReportDetails), (request) => {
    const nomination = nominations.open(sessions.memberOf(request), request.params.id)
    if (nomination.status > 1) refuse(3)
    const wanted = JSON.parse(request.body.memberIds) as string[]
    // One is in the class already.
    const [formal] = candidates.slice(2)
    const known = new Map(nomination.students.map((student) => [student.member.id, student]))
    nomination.students = wanted
      .filter((id) => id !== formal!.id)
      .flatMap((id) => {
        const member = candidates.find((candidate) => candidate.id === id)
        return known.get(id) ?? (member ? { id: randomUUID(), member } : [])
      })
    nomination.reportNumFinish = nomination.students.length
    nomination.status = 1
    return wanted.includes(formal!.id) ? [{ member: formal }] : []
  })
  app.delete<ById & { Querystring: { studentId: string } }>(
    at(classPaths.classReportDeletePerson),
    (request) => {
      const nomination = nominations.open(sessions.memberOf(request), request.params.id)
      nomination.students = nomination.students.filter(({ id }) => id !== request.query.studentId)
      nomination.reportNumFinish = nomination.students.length
      return 1
    },
  )
  app.get<{ Querystring: { organizationId: string } }>(path(classPaths.organizationList), (request) => {
    sessions.memberOf(request)
    const levelOf = (id: string): number => {
      const parent = company.organizations.find((one) => one.id === id)?.parentId
      return parent ? levelOf(parent) + 1 : 1
    }
    const isBelow = (id: string): boolean => {
      if (id === request.query.organizationId) return true
      const parent = company.organizations.find((one) => one.id === id)?.parentId
      return !!parent && isBelow(parent)
    }
    return company.organizations
      .filter(({ id }) => isBelow(id))
      .map(({ id, name, parentId }): OrganizationNode => ({ id, name, parentId, level: levelOf(id) }))
  })
}
