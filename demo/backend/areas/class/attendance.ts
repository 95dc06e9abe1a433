/*
 * Serves what learners do about attendance: signing in to a session, confirming arrival, reading
 * their sessions and asking for leave. Each handler takes the member from the request, gets that
 * member's rooms from classrooms.ts and writes entries and arrivals straight into them, so there
 * is no separate save step. The session lists differ in their filter and share one row shape. An
 * entry first comes into being when somebody signs in, asks for leave or is marked, so the readers
 * here cope with a member who has none.
 */
import type { ReportRecord, SignDetail, SignSession, SignState } from '@/api/class/attendance'
import { attendanceStates, isThere, leaveStates } from '@/api/class/attendanceStates'
import { classPaths } from '@/api/class/paths'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { itemsOf, only, pageOf, someOf, type ById, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { hour, minute, timeOf } from '../../time.ts'
import { createClassrooms, standingIn, type Session, type SignEntry } from './classrooms.ts'
import { at, path } from './routes.ts'

const unknownCode = 3
/**
 * Used in both directions for a code without a session: it is the greatest age of the stamp and
 * also half the width of the window sent back.
 */
const codeLife = 10 * minute

type OfClass = { Querystring: { classId: string } }

/** Learners sign in with the code at the door, arrive, and ask for leave. */
export const area: Area = (app, { of, sessions: people }) => {
  const rooms = of(createClassrooms)

  // Copies out only what the learner may see. Without an entry classSignDetail stays undefined,
  // and leave reasons and the session's stamp are left out.
  const sessionOf = (member: DemoMember, session: Session): SignSession => {
    const entry = session.entries.get(member.id)
    return {
      ...only(session, 'id', 'name', 'place', 'startTime', 'endTime'),
      classSignDetail: entry && only(entry, 'id', 'status', 'signTime', 'leaveStatus'),
    }
  }
  // Goes through rooms.open, so an unknown class ends in a 404 and not in an empty list.
  const sessionsOf = (member: DemoMember, classId: string): Session[] => rooms.open(member, classId).sessions

  app.post<{ Params: { id: string }; Body: { classId: string; timeStamp?: string } }>(
    at(classPaths.signIn),
    (request): SignDetail => {
      const member = people.memberOf(request)
      const { id: signId } = request.params
      const { classId, timeStamp } = request.body
      const now = Date.now()
      if (!signId.startsWith('sign-')) refuse(unknownCode)
      const session = sessionsOf(member, classId).find(({ id }) => id === signId)
      // A code that no teacher has drawn: it counts for ten minutes.
      if (!session) {
        // A stamp drawn twelve minutes ago is too old for the ten allowed, so the answer has no
        // classSign. A late scan in a real session is answered in the same way below.
        if (now - Number(timeStamp) > codeLife) return { signId }
        const classSign = { startTime: now - codeLife, endTime: now + codeLife }
        return { id: `${signId}-${member.id}`, signId, classSign }
      }
      const { entries, startTime, endTime } = session
      // An empty stamp means that no code has been drawn for this session yet, so nothing can
      // match it. This comes before the time check, so a wrong code is refused even outside the
      // session's hours.
      if (!session.timeStamp || timeStamp !== session.timeStamp) refuse(unknownCode)
      if (now < startTime || now > endTime) return { signId }
      // The id joins session and member in the same pattern as everywhere else entries are made;
      // the leave state is later looked up by it.
      const entry: SignEntry = entries.get(member.id) ?? { id: `${signId}-${member.id}`, memberId: member.id }
      // What the head teacher has entered stays.
      if (isThere(entry)) refuse(unknownCode)
      // In a session from 08:30, signing in at exactly 09:00 still counts as present, and a moment
      // later as late.
      const status = now > startTime + hour / 2 ? attendanceStates.late : attendanceStates.present
      // Spreading the old entry first keeps an earlier leave request and its reason beside the new
      // sign-in.
      entries.set(member.id, { ...entry, signTime: now, status })
      return { id: entry.id, signId, classSign: { startTime, endTime } }
    },
  )
  app.post<{ Body: { classId: string } }>(path(classPaths.report), (request) => {
    const member = people.memberOf(request)
    const { classId } = request.body
    if (!classId.startsWith('class-')) refuse(unknownCode)
    // Searches instead of opening the room, so a class the member doesn't have changes nothing and
    // still gets the usual answer.
    const room = rooms.all(member).find(({ info }) => info.id === classId)
    const student = room && rooms.studentOf(room, member)
    // The first arrival time stays when somebody confirms twice.
    if (student) Object.assign(student, { isReport: 2, reportTime: student.reportTime ?? Date.now() })
    return 1
  })
  app.get<OfClass>(path(classPaths.studentSignupStatus), (request): ReportRecord => {
    const member = people.memberOf(request)
    const room = rooms.open(member, request.query.classId)
    const { isReport, startTime, endTime, trainPlace } = room.info
    const student = rooms.studentOf(room, member)
    // Arrival opens two hours before the class starts and lasts until it ends. A member who isn't
    // enrolled gets the class data with classStudent undefined.
    return {
      isReport,
      startTime,
      endTime,
      reportStartTime: startTime - 2 * hour,
      reportEndTime: endTime,
      reportPlace: trainPlace,
      classStudent: student && { isReport: student.isReport, reportTime: student.reportTime },
    }
  })

  /* Sessions */

  app.get<OfClass & Paged>(path(classPaths.processingSign), (request) => {
    const member = people.memberOf(request)
    const now = Date.now()
    const open = sessionsOf(member, request.query.classId).filter(
      ({ startTime, endTime }) => startTime <= now && now <= endTime,
    )
    return itemsOf(
      open.map((session) => sessionOf(member, session)),
      request.query,
    )
  })
  app.get<OfClass & Paged>(path(classPaths.soonSign), (request) => {
    const member = people.memberOf(request)
    // Strictly later than now, because a session that starts at this very moment already belongs
    // to the running ones.
    const soon = sessionsOf(member, request.query.classId).filter(({ startTime }) => startTime > Date.now())
    return itemsOf(
      soon.map((session) => sessionOf(member, session)),
      request.query,
    )
  })

  type Listed = OfClass & Paged & { Querystring: { status?: string; startTime?: string; endTime?: string } }
  app.get<Listed>(path(classPaths.newSigns), (request) => {
    const member = people.memberOf(request)
    const { classId, status, startTime, endTime } = request.query
    const found = sessionsOf(member, classId).filter((session) => {
      // 99 isn't a standing: it asks for the sessions that start between two given times, both
      // included, whatever the member's standing in them.
      if (status === '99')
        return session.startTime >= timeOf(startTime!) && session.startTime <= timeOf(endTime!)
      // Without a status every session passes. An open session without a sign-in has no standing
      // yet, so no number matches it.
      return !status || standingIn(session, member.id) === Number(status)
    })
    return pageOf(
      found.map((session) => ({ ...sessionOf(member, session), classInfo: { signType: 1 } })),
      request.query,
    )
  })
  app.get<OfClass>(path(classPaths.signCounts), (request) => {
    const member = people.memberOf(request)
    const sessions = sessionsOf(member, request.query.classId)
    const standings = sessions.map((session) => standingIn(session, member.id))
    const { present, late, absent, onLeave } = attendanceStates
    // The order is fixed: total, present, late, absent, on leave. The total can exceed the sum of
    // the others, as sessions not yet over may have no standing.
    return [
      sessions.length,
      ...[present, late, absent, onLeave].map((state) => standings.filter((one) => one === state).length),
    ]
  })
  app.get<ById>(at(classPaths.signLaterTime), (request) => {
    const ends = sessionsOf(people.memberOf(request), request.params.id).map(({ endTime }) => endTime)
    // Math.max of nothing would be -Infinity, hence the empty object for a class without sessions.
    return ends.length ? { endDate: Math.max(...ends) } : {}
  })

  /* Leave */

  app.get<ById>(at(classPaths.signState), (request): SignState => {
    const member = people.memberOf(request)
    // Looks only at this member's own entry, so the id of somebody else's request is not found.
    const isIt = ({ entries }: Session): boolean => entries.get(member.id)?.id === request.params.id
    const session = rooms.find(member, ({ sessions }) => sessions.some(isIt)).sessions.find(isIt)!
    const { status, leaveStatus, refuseReason } = session.entries.get(member.id)!
    const { name, place, classId } = session
    return { status, leaveStatus, refuseReason, classSign: { name, place }, classId }
  })
  app.post<{ Body: { signId: string; classId: string; leaveReson: string } }>(
    path(classPaths.askLeaves),
    (request) => {
      const member = people.memberOf(request)
      const { signId, classId, leaveReson } = request.body
      const asked = someOf(sessionsOf(member, classId), signId)
      // A teacher may have deleted one meanwhile.
      if (asked.length < signId.split(',').length) refuse(900005, 404)
      for (const { id, entries } of asked) {
        const entry = entries.get(member.id) ?? { id: `${id}-${member.id}`, memberId: member.id }
        // One waiting or granted request blocks another; after a refusal the learner may ask
        // again, and the old refuseReason is then cleared.
        if (entry.leaveStatus && entry.leaveStatus !== leaveStates.refused) refuse(3)
        entries.set(member.id, {
          ...entry,
          leaveStatus: leaveStates.waiting,
          leaveReason: leaveReson,
          leaveTime: Date.now(),
          refuseReason: undefined,
        })
      }
      return {}
    },
  )
}
