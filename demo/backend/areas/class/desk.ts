/*
 * Serves the head teacher's side of a class: enrolments and arrivals, groups, sessions with their
 * codes and counts, and leave requests. Most handlers pass through teacherOf, which turns others
 * away, and then work on the teacher's own rooms from classrooms.ts. Requests that name only a
 * group, session or leave request are traced to their room by searching those rooms. Changes are
 * made on the live objects, so lists and counts are worked out afresh on each read and nothing has
 * to be kept in step.
 */
import { randomUUID } from 'node:crypto'
import {
  attendanceStates,
  isThere,
  leaveStates,
  type Attendance,
  type LeaveState,
} from '@/api/class/attendanceStates'
import { classPaths } from '@/api/class/paths'
import type {
  AttendanceSession,
  AttendedClass,
  LeaveRequest,
  SessionCounts,
  SessionMember,
} from '@/api/class/sessions'
import type {
  Arrival,
  GroupMember,
  ManagedClass,
  ReportedMember,
  SignUp,
  Trainee,
} from '@/api/class/teaching'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { itemsOf, only, pageOf, type ById, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { hour } from '../../time.ts'
import {
  createClassrooms,
  personOf,
  standingIn,
  type Classroom,
  type Session,
  type SignEntry,
  type Student,
} from './classrooms.ts'
import { createNominations } from './nominations.ts'
import { at, path } from './routes.ts'

type OfClass = { Querystring: { classId: string } }
type OfSession = { Querystring: { classId: string; signId: string } }
/**
 * Times arrive as text in milliseconds; formOf turns them into numbers before they reach a
 * session.
 */
type SessionBody = {
  Body: { classId: string; name: string; place: string; startTime: string; endTime: string }
}

/** What head teachers do for their classes. Only they may. */
export const area: Area = (app, { company, of, sessions: people }) => {
  const rooms = of(createClassrooms)
  const nominations = of(createNominations)

  // Answers with 403 when the role is missing. Handlers that change a class call it, directly or
  // through open, withGroup or withSession, before they touch anything.
  function teacherOf(request: Parameters<typeof people.memberOf>[0]): DemoMember {
    const member = people.memberOf(request)
    return member.roles.includes('headTeacher') ? member : refuse(3, 403)
  }
  const open = (request: Parameters<typeof people.memberOf>[0], classId: string): Classroom =>
    rooms.open(teacherOf(request), classId)
  // Expects a JSON list in text form, such as '["a","b"]'. Duplicates fall together, and text that
  // isn't JSON throws.
  const idsOf = (text: string): Set<string> => new Set(JSON.parse(text) as string[])

  app.get<Paged>(path(classPaths.trainList), (request) => {
    const member = people.memberOf(request)
    // Others get an empty page here, not a refusal, so the list can be asked for without knowing
    // the role.
    if (!member.roles.includes('headTeacher')) return pageOf([], request.query)
    const managed = rooms.all(member).map(({ info }): ManagedClass => ({
      ...only(info, 'id', 'className', 'status', 'classType', 'trainType', 'startTime', 'endTime'),
      organization: only(info.organization, 'name'),
      implementOrganization: only(info.implementOrganization, 'name'),
      teachers: '周启明 陈若溪',
      bannerPath: info.coverPath,
    }))
    return pageOf(managed, request.query)
  })

  /* Who wants to come, and who has arrived */

  const signUpOf = (student: Student): SignUp => ({
    ...only(student, 'id', 'memberId', 'status', 'registerReason', 'companyName'),
    member: only(student.member, 'fullName', 'phoneNumber'),
  })
  const arrivalOf = (student: Student): Arrival => ({
    ...only(student, 'id', 'isReport'),
    member: only(student.member, 'fullName'),
  })
  // Returns a filter for students. Without a name it looks for the empty text, which every name
  // includes, so everybody passes.
  const isNamed =
    (name = '') =>
    ({ member }: Student): boolean =>
      member.fullName.includes(name)
  type Asked = OfClass & Paged & { Querystring: { type: string; fullName?: string; isReport?: string } }
  app.get<Asked>(path(classPaths.enlists), (request) => {
    const { classId, type, fullName, isReport } = request.query
    const { students } = open(request, classId)
    // Type 1 lists every enrolment, also the waiting and refused ones. Any other type lists
    // arrivals, and for those only accepted students count.
    if (type === '1') return pageOf(students.filter(isNamed(fullName)).map(signUpOf), request.query)
    const accepted = students.filter((one) => one.status === 2)
    const found = accepted.filter((one) => !isReport || one.isReport === Number(isReport))
    return pageOf(found.map(arrivalOf), request.query)
  })
  app.put<{ Body: { status: string; ids: string; auditReason?: string } }>(
    path(classPaths.audit),
    (request) => {
      const { status, ids, auditReason } = request.body
      const wanted = idsOf(ids)
      // The request names no class, so all rooms of the teacher are searched. Enrolment ids begin
      // with the class id, which keeps those of different classes apart.
      const chosen = rooms
        .all(teacherOf(request))
        .flatMap(({ students }) => students)
        .filter(({ id }) => wanted.has(id))
      // The reason is kept only with a refusal (3); accepting somebody afterwards clears it.
      for (const student of chosen)
        Object.assign(student, {
          status: Number(status),
          auditReason: status === '3' ? auditReason : undefined,
        })
      // False when none of the ids belongs to the teacher's rooms.
      return chosen.length > 0
    },
  )
  app.put<{ Body: { ids: string; isReport: string } }>(path(classPaths.reportStatusUpdate), (request) => {
    const wanted = idsOf(request.body.ids)
    const isReport = Number(request.body.isReport)
    const students = rooms.all(teacherOf(request)).flatMap((room) => room.students)
    // Marking somebody as arrived stamps the present moment, also if they had a time before.
    // Taking the arrival back removes the time.
    for (const student of students.filter(({ id }) => wanted.has(id)))
      Object.assign(student, { isReport, reportTime: isReport === 2 ? Date.now() : undefined })
    return {}
  })

  /* Trainees, and the departments that sent them */

  app.get<OfClass & Paged & { Querystring: { fullName?: string } }>(path(classPaths.student), (request) => {
    const { classId, fullName } = request.query
    // Waiting and refused enrolments are not trainees, so they are dropped before the name filter.
    const trainees = open(request, classId).students.filter(({ status }) => status === 2)
    const traineeOf = (student: Student): Trainee => ({
      ...only(student, 'id', 'memberId', 'organizationName', 'companyName', 'sourceType'),
      member: only(student.member, 'fullName', 'name', 'sex', 'phoneNumber'),
    })
    return pageOf(trainees.filter(isNamed(fullName)).map(traineeOf), request.query)
  })
  app.get<ById & Paged>(at(classPaths.reportSources), (request) => {
    const member = teacherOf(request)
    return pageOf(nominations.sourcesOf(member, request.params.id), request.query)
  })
  app.get<{ Querystring: { classId: string; sourceId: string } }>(path(classPaths.reportList), (request) => {
    const member = teacherOf(request)
    const { students } = nominations.open(member, request.query.sourceId)
    // The inner member is the student's own record and hides the teacher of the same name above.
    return students.map(({ id, member }): ReportedMember => ({
      id,
      member: only(member, 'fullName'),
      createMember: { fullName: '陈若溪' },
    }))
  })

  /* Groups */

  app.get<OfClass>(path(classPaths.group), (request) => {
    const { groups, students } = open(request, request.query.classId)
    // Counts every student with this groupId, whatever the state of their enrolment.
    const studentNumOf = (id: string): number => students.filter(({ groupId }) => groupId === id).length
    return groups.map((group) => ({ ...group, studentNum: studentNumOf(group.id) }))
  })
  app.get<OfClass & Paged & { Querystring: { groupId: string; name?: string } }>(
    path(classPaths.groupStudent),
    (request) => {
      const { classId, groupId, name } = request.query
      const trainees = open(request, classId).students.filter(({ status }) => status === 2)
      // Taken over the whole class before the filters for group and name, so each row carries the
      // same number however the list is narrowed.
      const unGroupNum = trainees.filter((student) => !student.groupId).length
      // A blank groupId asks for those who stand alone, since a missing one is read as blank.
      const found = trainees.filter((student) => (student.groupId ?? '') === groupId).filter(isNamed(name))
      return pageOf(
        found.map(({ id, member }): GroupMember => ({
          id,
          member: { ...personOf(member), name: member.name },
          unGroupNum,
        })),
        request.query,
      )
    },
  )
  app.post<{ Body: { classId: string; name: string } }>(path(classPaths.editGroup), (request) => {
    const { groups } = open(request, request.body.classId)
    groups.push({ id: randomUUID(), name: request.body.name })
    return {}
  })
  // Finds the room by the group alone and ends in a 404 when no room of this teacher has it. That
  // is why the callers may take the group as present.
  const withGroup = (request: Parameters<typeof people.memberOf>[0], id: string): Classroom =>
    rooms.find(teacherOf(request), ({ groups }) => groups.some((group) => group.id === id))
  app.put<ById & { Body: { name: string } }>(`${path(classPaths.editGroup)}/name/:id`, (request) => {
    const { id } = request.params
    const group = withGroup(request, id).groups.find((one) => one.id === id)!
    group.name = request.body.name
    return {}
  })
  app.delete<ById>(`${path(classPaths.editGroup)}/:id`, (request) => {
    const { id } = request.params
    const room = withGroup(request, id)
    room.groups = room.groups.filter((group) => group.id !== id)
    // Without this the students would still point to the deleted group: missing from every group,
    // yet not counted as ungrouped.
    for (const student of room.students) if (student.groupId === id) student.groupId = undefined
    return {}
  })
  app.post<{ Body: { ids: string; groupId: string } }>(path(classPaths.addStudent), (request) => {
    const { ids, groupId } = request.body
    const wanted = idsOf(ids)
    // Only students of the room that owns the group are touched; ids from another class are passed
    // over. As a student has a single groupId, this also moves them out of an earlier group.
    for (const student of withGroup(request, groupId).students)
      if (wanted.has(student.id)) student.groupId = groupId
    return {}
  })
  app.put<ById & { Body: { groupId: string } }>(at(classPaths.delStudent), (request) => {
    // The group in the body leads to the room; the student is then looked up there by the
    // enrolment id in the path.
    const { students } = withGroup(request, request.body.groupId)
    const student = students.find(({ id }) => id === request.params.id) ?? refuse(900005, 404)
    student.groupId = undefined
    return {}
  })

  /* Attendance */

  app.get<ById>(at(classPaths.signsReport), (request): AttendedClass => {
    const { info, students } = open(request, request.params.id)
    // Both counts rest on accepted students, so the number arrived can't exceed the number
    // expected.
    const accepted = students.filter(({ status }) => status === 2)
    return {
      ...only(info, 'id', 'className', 'status', 'signType', 'isReport', 'startTime', 'endTime'),
      reportCount: accepted.length,
      reportStudentCount: accepted.filter(({ isReport }) => isReport === 2).length,
      reportStartTime: info.startTime - 2 * hour,
      reportEndTime: info.endTime,
      reportPlace: info.trainPlace,
      bannerPath: info.coverPath,
    }
  })
  const sessionOf = (session: Session, students: Student[]): AttendanceSession => {
    const { id, name, place, startTime, endTime } = session
    const now = Date.now()
    // 1 before the start, 2 while it runs, 3 after the end. The exact start and end still count as
    // running, as they do for signing in.
    const status = now < startTime ? 1 : now > endTime ? 3 : 2
    const studentCount = students.filter((student) => student.status === 2).length
    return { id, name, place, startTime, endTime, status, studentCount }
  }
  app.get<OfClass & Paged>(path(classPaths.signSessions), (request) => {
    const { sessions, students } = open(request, request.query.classId)
    return pageOf(
      sessions.map((session) => sessionOf(session, students)),
      request.query,
    )
  })
  // Returns the live session together with its room, because counts and names need the students as
  // well. An id that isn't in the teacher's rooms ends in a 404.
  const withSession = (request: Parameters<typeof people.memberOf>[0], id: string): [Session, Classroom] => {
    const room = rooms.find(teacherOf(request), ({ sessions }) => sessions.some((one) => one.id === id))
    return [room.sessions.find((one) => one.id === id)!, room]
  }

  function countsOf(session: Session, { students }: Classroom): SessionCounts {
    const accepted = students.filter(({ status }) => status === 2)
    // Goes by standingIn and not by the raw entries, so accepted students without an entry are
    // looked at too.
    const count = (wanted: Attendance): number =>
      accepted.filter((student) => standingIn(session, student.memberId) === wanted).length
    const { present, late, onLeave } = attendanceStates
    const [signNum, lateNum, leaveNum] = [count(present), count(late), count(onLeave)]
    // Counts the entries themselves, since a waiting request is no standing and wouldn't show up
    // in count.
    const waiting = [...session.entries.values()].filter(
      ({ leaveStatus }) => leaveStatus === leaveStates.waiting,
    )
    // signNotNum is what remains: the absent and those with no standing yet. For 35 strangers in a
    // past session it gives 24 present, 4 late and 3 on leave, so 28 came and 4 did not.
    return {
      signNum,
      lateNum,
      leaveNum,
      signNotNum: accepted.length - signNum - lateNum - leaveNum,
      signTotalNum: signNum + lateNum,
      unAuditNum: waiting.length,
      studentNum: accepted.length,
      auditNum: 0,
    }
  }
  app.get<{ Querystring: { classId: string; signIds: string } }>(
    path(classPaths.signCountBatchIds),
    (request) => {
      const room = open(request, request.query.classId)
      const wanted = idsOf(request.query.signIds)
      // The answer follows the order of the sessions, not of the ids asked for, and ids unknown to
      // this class are left out.
      return room.sessions
        .filter(({ id }) => wanted.has(id))
        .map((session) => ({ signId: session.id, ...countsOf(session, room) }))
    },
  )
  app.get<OfSession>(path(classPaths.signCountIds), (request) =>
    only(
      countsOf(...withSession(request, request.query.signId)),
      'studentNum',
      'signNum',
      'lateNum',
      'signNotNum',
      'leaveNum',
    ),
  )
  app.get<OfSession & Paged & { Querystring: { status?: string } }>(
    path(classPaths.signDetail),
    (request) => {
      const { signId, status } = request.query
      const [session, { students }] = withSession(request, signId)
      // Starts from the accepted students, so people without an entry are listed too. Their row id
      // has the form an entry would get.
      const members = students
        .filter((student) => student.status === 2)
        .map((student): SessionMember => ({
          id: `${signId}-${student.memberId}`,
          memberId: student.memberId,
          fullName: student.member.fullName,
          status: standingIn(session, student.memberId),
        }))
      // For the filter, no standing yet counts as absent, although the row itself keeps its status
      // undefined.
      return itemsOf(
        members.filter((member) => !status || (member.status ?? attendanceStates.absent) === Number(status)),
        request.query,
      )
    },
  )
  app.get<ById>(at(classPaths.signUpdate), (request) => {
    const [session] = withSession(request, request.params.id)
    // Each call draws a new code, and the old one stops working at once because signing in
    // compares the whole stamp. The random tail keeps two codes of the same millisecond apart.
    session.timeStamp = `${Date.now()}+${randomUUID().slice(0, 8)}`
    return { timeStamp: session.timeStamp }
  })
  // Gives back only the four editable fields, so spreading or assigning the result can't touch the
  // id, the stamp or the entries.
  const formOf = ({
    name,
    place,
    startTime,
    endTime,
  }: SessionBody['Body']): Omit<Session, 'id' | 'classId' | 'timeStamp' | 'entries'> => ({
    name,
    place,
    startTime: Number(startTime),
    endTime: Number(endTime),
  })
  app.post<SessionBody>(path(classPaths.addSign), (request) => {
    const room = open(request, request.body.classId)
    const session: Session = {
      id: `sign-${randomUUID()}`,
      classId: room.info.id,
      timeStamp: '',
      entries: new Map(),
      ...formOf(request.body),
    }
    // Builds a new list and hands it to the room's setter. Sorting puts the new session in its
    // place by start time, the order in which attendedAt looks for a first attendance.
    room.sessions = [...room.sessions, session].sort((one, other) => one.startTime - other.startTime)
    return {}
  })
  app.put<ById & SessionBody>(at(classPaths.signs), (request) => {
    const [session] = withSession(request, request.params.id)
    // Changes the session in place, so sign-ins, leave requests and a code already drawn survive a
    // new time or place.
    Object.assign(session, formOf(request.body))
    return {}
  })
  app.delete<ById>(at(classPaths.signs), (request) => {
    const [session, room] = withSession(request, request.params.id)
    room.sessions = room.sessions.filter((one) => one !== session)
    return {}
  })
  app.put<{ Body: { memberIds: string; status: string; signId: string } }>(
    path(classPaths.batch),
    (request) => {
      const { memberIds, signId } = request.body
      const status = Number(request.body.status) as Attendance
      const [{ entries }] = withSession(request, signId)
      for (const memberId of idsOf(memberIds)) {
        // Members without an entry get one here, so a teacher can mark somebody who never signed
        // in.
        const entry: SignEntry = entries.get(memberId) ?? { id: `${signId}-${memberId}`, memberId }
        // Whoever wasn't there has no time at which they came.
        const signTime = isThere({ status }) ? entry.signTime : undefined
        // Status and time come after the spread so that they replace the old ones, while leave
        // details stay. Someone marked present who never signed in still has no signTime.
        entries.set(memberId, { ...entry, signTime, status })
      }
      return {}
    },
  )

  /* Leave */

  const requestOf = (
    { id, memberId, leaveStatus, leaveReason, leaveTime }: SignEntry,
    students: Student[],
  ): LeaveRequest => {
    // An entry may belong to somebody who isn't among the students; the name is then blank and the
    // phone number undefined.
    const { fullName = '', phoneNumber } = students.find((one) => one.memberId === memberId)?.member ?? {}
    return { id, fullName, phoneNumber, leaveStatus: leaveStatus!, leaveReason, createTime: leaveTime ?? 0 }
  }
  app.get<{ Querystring: { signId: string; fullName?: string } } & Paged>(
    path(classPaths.leaveList),
    (request) => {
      const { signId, fullName = '' } = request.query
      const [{ entries }, { students }] = withSession(request, signId)
      // Holds granted and refused requests as well as waiting ones; entries that never asked for
      // leave drop out, which is why requestOf can rely on leaveStatus.
      const asked = [...entries.values()]
        .filter(({ leaveStatus }) => leaveStatus)
        .map((entry) => requestOf(entry, students))
      return pageOf(
        asked.filter((one) => one.fullName.includes(fullName)),
        request.query,
      )
    },
  )
  app.put<ById & { Body: { leaveStatus: string; refuseContnet: string } }>(
    at(classPaths.leaveUpdate),
    (request) => {
      const { id } = request.params
      // The path carries only the id of the entry, so the sessions of all the teacher's rooms are
      // searched. An entry without a leave request is treated as not found.
      const entry = rooms
        .all(teacherOf(request))
        .flatMap(({ sessions }) => sessions)
        .flatMap(({ entries }) => [...entries.values()])
        .find((one) => one.id === id && one.leaveStatus)
      if (!entry) return refuse(900005, 404)
      // A decision is final until the learner asks again, which sets the request back to waiting.
      if (entry.leaveStatus !== leaveStates.waiting) refuse(3)
      const leaveStatus = Number(request.body.leaveStatus) as LeaveState
      const isGranted = leaveStatus === leaveStates.granted
      // Granting also enters the standing onLeave, so the counts change at once. A refusal leaves
      // the standing as it was and keeps the reason for the learner to read.
      Object.assign(entry, {
        leaveStatus,
        status: isGranted ? attendanceStates.onLeave : entry.status,
        refuseReason: isGranted ? undefined : request.body.refuseContnet,
      })
      return {}
    },
  )

  app.get<{ Querystring: { memberIds: string } }>(path(classPaths.personPositionUrl), (request) => {
    people.memberOf(request)
    return [...idsOf(request.query.memberIds)].map((memberId) => {
      const known = company.members.find(({ id }) => id === memberId)
      // For people outside the company's list the length of the id picks the job, so the same
      // person has the same one each time: 'stranger-7' has 10 characters, 10 % 3 is 1, hence
      // '副店长'.
      const name = known ? '副店长' : ['门店组长', '副店长', '客服组长'][memberId.length % 3]!
      return { majoyPosition: { name, job: { name } } }
    })
  })
}
