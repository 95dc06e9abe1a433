/*
 * Lets a head teacher run attendance: list, add, change and delete sessions, count who came, set
 * how members stand, and decide on leave. Sessions are read first, and their ids then lead to
 * counts, members and leave requests. The functions keep no state; those that save return nothing
 * but the promise, except `signUpdate`, which gives the new stamp. Lists of ids are sent as JSON
 * text inside one field, not as arrays.
 */
import { request } from '@/commons/request'
import { dated, type Dated } from '@/commons/lists/justChanged'
import type { Page } from '@/commons/lists/usePagedList'
import type { Attendance, leaveStates, LeaveState } from './attendanceStates'
import type { ClassStatus } from './classInfo'
import { classPaths as paths } from './paths'
import { inPortions } from '../inPortions'
import { wholeList } from '../wholeList'
import { withTextId } from '../withTextId'

/* Attendance as a head teacher takes it. Times are milliseconds. */

/** A class with what its attendance needs. */
export type AttendedClass = {
  id: string
  className: string
  status: ClassStatus
  /** 4: no attendance. */
  signType?: number
  /** 2: people also arrive at the class. */
  isReport?: number
  reportStudentCount?: number
  reportCount?: number
  reportStartTime?: number
  reportEndTime?: number
  reportPlace?: string
  startTime?: number
  endTime?: number
  bannerPath?: string
}

export function getProfileSignsReport(classId: string): Promise<AttendedClass> {
  return request.record(paths.signsReport(classId))
}

export type AttendanceSession = {
  id: string
  name: string
  place?: string
  startTime: number
  endTime: number
  /** 1 not begun, 2 open, 3 over. */
  status: 1 | 2 | 3
  studentCount?: number
}

export function getProfileSignList(
  classId: string,
  page: number,
  pageSize: number,
): Promise<Page<AttendanceSession>> {
  const query = { classId, page, pageSize }
  return request.page(paths.signSessions, query)
}

export function getAllSessions(classId: string): Promise<AttendanceSession[]> {
  // `wholeList` is given a reader for single pages, so the paged function stays the one place that
  // knows the address and the query.
  return wholeList((page, pageSize) => getProfileSignList(classId, page, pageSize))
}

export type SessionCounts = Record<
  | 'signNum'
  | 'lateNum'
  | 'leaveNum'
  | 'signNotNum'
  | 'signTotalNum'
  | 'unAuditNum'
  | 'studentNum'
  | 'auditNum',
  number
>

/**
 * Serves as the base that answers are laid over, and as the value itself for sessions without an
 * answer. Many map entries may therefore share this one object: copy it before changing a number.
 */
const noCounts: SessionCounts = {
  signNum: 0,
  lateNum: 0,
  leaveNum: 0,
  signNotNum: 0,
  signTotalNum: 0,
  unAuditNum: 0,
  studentNum: 0,
  auditNum: 0,
}

/** By session. */
export async function getProfileSignCount(
  classId: string,
  signIds: string[],
): Promise<Map<string, SessionCounts>> {
  // The ids travel in the query, so a long list is split to keep each address short.
  const answer = await inPortions(signIds, (ids) =>
    request.list<Partial<SessionCounts> & { signId: string }>(paths.signCountBatchIds, {
      signIds: JSON.stringify(ids),
      classId,
    }),
  )
  // Filling the map with zeros first gives each requested session an entry, in the order asked
  // for, even if the platform has no row for it.
  const counts = new Map(signIds.map((id) => [id, noCounts]))
  // Rows are matched by `signId`, not by place, so their order doesn't matter. A field absent from
  // a row stays 0, but one sent as null would replace the 0.
  for (const one of answer) counts.set(one.signId, { ...noCounts, ...one })
  return counts
}

/** For one session, the platform leaves the sum to us. */
export async function getProfileSignDetailCount(signId: string, classId: string): Promise<SessionCounts> {
  const answer = await request.get<Partial<SessionCounts>>(paths.signCountIds, { signId, classId })
  const counts = { ...noCounts, ...answer }
  // The sum comes last and so replaces a `signTotalNum` in the answer. With `signNum` 20,
  // `lateNum` 3 and `leaveNum` 2 it is 23: leave doesn't count as having come. The zeros beneath
  // keep it a number when either part is absent.
  return { ...counts, signTotalNum: counts.signNum + counts.lateNum }
}

/**
 * Unlike in a session that was read, `place` is required here: a form without one has to say so
 * with an empty text.
 */
export type SessionForm = Pick<AttendanceSession, 'name' | 'startTime' | 'endTime'> & { place: string }

export async function addProfileSign(classId: string, session: SessionForm): Promise<void> {
  await request.post(paths.addSign, { classId, ...session })
}

export async function editProfileSign(id: string, classId: string, session: SessionForm): Promise<void> {
  // The id goes out twice, in the address and in the body.
  await request.put(paths.signs(id), { id, classId, ...session })
}

export async function delProfileSign(id: string): Promise<void> {
  await request.delete(paths.signs(id))
}

/** A new stamp for the session's code: the one before counts no longer. */
export async function signUpdate(id: string): Promise<string> {
  // The stamp may arrive as a number or as text; callers get text either way.
  return String((await request.record<{ timeStamp: string | number }>(paths.signUpdate(id))).timeStamp)
}

/** How somebody stands in one session. */
export type SessionMember = Dated & { id: string; memberId: string; fullName: string; status?: Attendance }

export function getProfileSignDetail(
  signId: string,
  classId: string,
  query: { page: number; pageSize: number; status: Attendance | '' },
): Promise<Page<SessionMember>> {
  // `query` is spread last, so its page and status are sent as given, including an empty status.
  return dated(request.page(paths.signDetail, { signId, classId, fullName: '', ...query }))
}

export async function setProfileSignStatus(
  signId: string,
  classId: string,
  memberIds: string[],
  status: Attendance,
): Promise<void> {
  // One request gives all these members the same status; different ones need a call each.
  await request.put(paths.batch, { memberIds: JSON.stringify(memberIds), status, signId, classId })
}

/* Leave */

export type LeaveRequest = Dated & {
  id: string
  fullName: string
  phoneNumber?: string
  headPortraitPath?: string
  leaveStatus: LeaveState
  createTime: number
  leaveReason?: string
}

export function getProfileLeavelist(
  signId: string,
  query: { page: number; pageSize: number; fullName: string },
): Promise<Page<LeaveRequest>> {
  // `withTextId` is applied to the rows of the page, and `dated` then takes the promise of that
  // page.
  return dated(request.page(paths.leaveList, { signId, ...query }, withTextId<LeaveRequest>))
}

export type LeaveDecision = {
  id: string
  /**
   * A decision can't put a request back to waiting: the compiler turns that state down.
   */
  leaveStatus: Exclude<LeaveState, typeof leaveStates.waiting>
  /** Why it was refused. */
  refuseReason: string
  /** What the learner is told; empty: nothing. */
  notice: string
}

export async function setProfileLeaveState(decision: LeaveDecision): Promise<void> {
  const { id, leaveStatus, refuseReason, notice } = decision
  // `isSend` follows from the notice: any text gives 1, an empty one 2. The same text fills both
  // content fields, and `refuseReason` is sent whatever the decision is.
  await request.put(paths.leaveUpdate(id), {
    id,
    leaveStatus,
    isSend: notice ? 1 : 2,
    refuseContnet: refuseReason,
    sendContent: notice,
    sendContentText: notice,
  })
}
