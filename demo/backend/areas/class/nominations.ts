/*
 * Handles the people a department puts forward for a class. A nomination holds no list of people:
 * they are students of the room whose `nominationId` points back to it, and `nominationsIn` works
 * out names, count and status from them at each read. The handlers find a nomination through
 * `open`, then change `room.students`, so the next read shows the change without a second record
 * to keep in step. Two further addresses offer candidates from `rooms.strangers` and the tree of
 * organizations to choose from.
 */
import type { Candidate, ClassNomination, OrganizationNode } from '@/api/class/nominations'
import { classPaths } from '@/api/class/paths'
import type { ReportSource } from '@/api/class/teaching'
import type { DemoMember } from '../../company.ts'
import type { Area, Demo } from '../../index.ts'
import { oneOf, only, pageOf, type ById, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { day } from '../../time.ts'
import { createClassrooms, type Classroom } from './classrooms.ts'
import { at, path } from './routes.ts'

/** A department may put some of its people forward for a class; who was put forward is one of its students. */
type DemoNomination = { id: string } & Pick<ClassNomination, 'organizationId' | 'reportNum' | 'endTime'>
/**
 * Adds the `id` to what is sent, because the handlers need it to match students by `nominationId`.
 */
type Nomination = DemoNomination & ClassNomination

export type Nominations = {
  /**
   * Searches within `listOf`, so a member reaches just the nominations of their own classes.
   */
  open: (member: DemoMember, id: string) => Nomination
  /** All that the classes of a member wait for. */
  listOf: (member: DemoMember) => Nomination[]
  /** The departments that put people forward for a class. */
  sourcesOf: (member: DemoMember, classId: string) => ReportSource[]
}

export function createNominations({ company, of }: Demo): Nominations {
  const rooms = of(createClassrooms)
  // Keyed by class id. The end times are set once, when this runs, and not at each request:
  // 'report-2' with -1 has ended a day before that moment, the others have 3 or 40 days left.
  const stories: Partial<Record<string, DemoNomination[]>> = {
    'class-first-aid': [
      nomination('report-0', 'dept-sales', 3, 3),
      nomination('report-1', 'dept-service', 3, 3),
      nomination('report-2', 'dept-people', 3, -1),
    ],
    'class-spring': [nomination('report-3', 'dept-sales', 5, 40)],
  }

  // A class without an entry in `stories` gives an empty list.
  const nominationsIn = (room: Classroom): Nomination[] =>
    (stories[room.info.id] ?? []).map((nomination) => {
      // Two ids go out per person: the outer one belongs to the student record and is what the
      // delete address expects, the inner one is the member's and is what the put address expects.
      const students = room.students
        .filter(({ nominationId }) => nominationId === nomination.id)
        .map(({ id, memberId, member }) => ({ id, member: { id: memberId, fullName: member.fullName } }))
      // The end time outranks the rest: a nomination past it has status 2 even with people in it.
      // Before that, one student or more gives 1 and none gives 0. So 'report-0' with two students
      // has status 1 and `reportNumFinish` 2.
      return {
        ...nomination,
        classId: room.info.id,
        classInfo: {
          ...only(room.info, 'className', 'startTime', 'endTime', 'trainPlace'),
          organization: only(room.info.organization, 'name'),
          implementOrganization: only(room.info.implementOrganization, 'name'),
          categoryName: '岗位技能',
        },
        status: nomination.endTime < Date.now() ? 2 : students.length ? 1 : 0,
        reportNumFinish: students.length,
        students,
      }
    })
  const listOf: Nominations['listOf'] = (member) => rooms.all(member).flatMap(nominationsIn)

  return {
    listOf,
    open: (member, id) => oneOf(listOf(member), id),
    // `organizationId` must be the id of one of the company's departments, as a missing one is not
    // handled.
    sourcesOf: (member, classId) =>
      nominationsIn(rooms.open(member, classId)).map(
        ({ id, organizationId, reportNum, reportNumFinish }) => ({
          id,
          organization: only(
            company.departments.find(({ id }) => id === organizationId)!,
            'name',
          ),
          reportNum,
          reportNumFinish,
        }),
      ),
  }
}

/**
 * Stands below its use, which works because `createNominations` is called after this module has
 * been loaded.
 */
const nomination = (
  id: string,
  organizationId: string,
  reportNum: number,
  daysLeft: number,
): DemoNomination => ({ id, organizationId, reportNum, endTime: Date.now() + daysLeft * day })

export const area: Area = (app, demo) => {
  const { company, of, sessions } = demo
  const nominations = of(createNominations)
  const rooms = of(createClassrooms)

  app.get<ById>(at(classPaths.classReportDetails), (request): ClassNomination => {
    // Takes the id out, so the answer holds the nomination without it.
    const { id: _id, ...nomination } = nominations.open(sessions.memberOf(request), request.params.id)
    return nomination
  })
  app.get<{ Querystring: { fullName?: string; organizationId: string } } & Paged>(
    path(classPaths.classReportAddPerson),
    (request) => {
      sessions.memberOf(request)
      const { fullName = '', organizationId } = request.query
      // Candidates come from the asked organization itself, not from those below it. Without
      // `fullName` the search text is empty, which every name contains, so nobody is filtered out.
      const found = rooms.strangers
        .filter(({ member }) => member.organization.id === organizationId)
        .filter(({ member }) => member.fullName.includes(fullName))
        .map(({ id, member }): Candidate => ({ id, fullName: member.fullName, name: member.name }))
      return pageOf(found, request.query).items
    },
  )
  // `memberIds` is the whole list wanted, as JSON text, not an addition: people of this nomination
  // who are missing from it are taken out. The answer names those who could not be put forward.
  app.put<ById & { Body: { memberIds: string } }>(at(classPaths.classReportDetails), (request) => {
    const asker = sessions.memberOf(request)
    const { id: nominationId, classId, status } = nominations.open(asker, request.params.id)
    // Status 2 means the end time has passed; the list is closed then.
    if (status > 1) refuse(3)
    const room = rooms.open(asker, classId)
    // Ids that are not among `rooms.strangers` drop out here and are not reported back.
    const wanted = rooms.strangers.filter(({ id }) =>
      (JSON.parse(request.body.memberIds) as string[]).includes(id),
    )
    // Students who came another way stay untouched; of this nomination's own, those still wanted
    // stay.
    room.students = room.students.filter(
      (student) => student.nominationId !== nominationId || wanted.some(({ id }) => id === student.memberId),
    )
    // Someone already accepted by another way, be it their own request or another nomination, is
    // not taken over. If A and B are wanted and B was accepted through 'report-1', a put to
    // 'report-0' nominates A and returns B.
    const refused = wanted.filter(({ id }) =>
      room.students.some(
        (student) => student.memberId === id && student.status === 2 && student.nominationId !== nominationId,
      ),
    )
    for (const stranger of wanted)
      if (!refused.includes(stranger)) rooms.nominate(room, stranger, nominationId)
    return refused.map(({ member }) => ({ member: only(member, 'fullName') }))
  })
  app.delete<ById & { Querystring: { studentId: string } }>(
    at(classPaths.classReportDeletePerson),
    (request) => {
      const asker = sessions.memberOf(request)
      const { id: nominationId, classId } = nominations.open(asker, request.params.id)
      const room = rooms.open(asker, classId)
      // Both ids have to match for a student to go, so this nomination cannot remove someone who
      // belongs to another.
      room.students = room.students.filter(
        (student) => student.id !== request.query.studentId || student.nominationId !== nominationId,
      )
      return 1
    },
  )
  app.get<{ Querystring: { organizationId: string } }>(path(classPaths.organizationList), (request) => {
    sessions.memberOf(request)
    // Climbs to the top, which has level 1; its children have 2. This and `isBelow` end only if no
    // organization is its own ancestor.
    const levelOf = (id: string): number => {
      const parent = company.organizations.find((one) => one.id === id)?.parentId
      return parent ? levelOf(parent) + 1 : 1
    }
    // The asked organization counts as below itself, so it is part of the answer. Levels still
    // count from the top of the company: asked at level 2, its children come back with 3.
    const isBelow = (id: string): boolean => {
      if (id === request.query.organizationId) return true
      const parent = company.organizations.find((one) => one.id === id)?.parentId
      return !!parent && isBelow(parent)
    }
    return company.organizations
      .filter(({ id }) => isBelow(id))
      .map(({ id, name }): OrganizationNode => ({ id, name, level: levelOf(id) }))
  })
}
