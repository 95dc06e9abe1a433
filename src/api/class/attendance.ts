import { request } from '@/commons/request'
import { dated, type Dated } from '@/commons/lists/justChanged'
import type { Page } from '@/commons/lists/usePagedList'
import type { Attendance, LeaveState } from './attendanceStates'
import { classPaths as paths } from './paths'
import { wholeList } from '../wholeList'
import { withTextId } from '../withTextId'

/* Attendance as a learner has it. Times are milliseconds. */

/** A session in which learners sign in. */
export type SignSession = Dated & {
  id: string
  name?: string
  place?: string
  startTime: number
  endTime: number
  /** `signType` 4: the class has no attendance. */
  classInfo?: { signType?: number }
  /** The learner's own; missing before anything has happened. */
  classSignDetail?: SignRecord | null
}

export type SignRecord = {
  id: string
  status?: Attendance
  /** Set once the learner has signed in. */
  signTime?: number
  leaveStatus?: LeaveState
}

/** What a code at the door says. */
export type SignCode = { signId: string; classId: string; timeStamp: string }

/** At a door with a bad network, a new try is quicker than a long wait. */
const patience = { timeout: 8000 }

/** With an `id`, the learner's attendance has been recorded. */
export type SignDetail = {
  id?: string
  signId?: string
  classSign?: { startTime: number; endTime: number }
}

export async function qrSign(code: SignCode): Promise<SignDetail> {
  return (await request.post<SignDetail>(paths.signIn(code.signId), code, patience)) ?? {}
}

/** Whether the learner's arrival at the class has been recorded: 1, or any word, says so. */
export async function qrReport({ classId }: { classId: string }): Promise<boolean> {
  const said = await request.post<unknown>(paths.report, { classId }, { ...patience, text: true })
  return Number(said) === 1 || (typeof said === 'string' && Number.isNaN(Number(said)))
}

/** The session that is open now, or else the next one. */
export async function getNearestSign(classId: string): Promise<SignSession | undefined> {
  return (await firstOf(paths.processingSign, classId)) ?? firstOf(paths.soonSign, classId)
}

async function firstOf(path: string, classId: string): Promise<SignSession | undefined> {
  const query = { classId, pageSize: 1, page: 1 }
  return (await dated(request.page(path, query, withTextId<SignSession>))).items[0]
}

export type SignQuery = {
  classId: string
  page: number
  pageSize: number
  /** Empty: all; 99: with `startTime` and `endTime`, all in that period ("YYYY-MM-DD HH:MM:SS"). */
  status: Attendance | 99 | ''
  startTime?: string
  endTime?: string
}

export function getSignListFn(query: SignQuery): Promise<Page<SignSession>> {
  return dated(request.page(paths.newSigns, query, withTextId<SignSession>))
}

/** Every session that is asked for, however many pages it takes. */
export function getSigns({ pageSize, ...query }: Omit<SignQuery, 'page'>): Promise<SignSession[]> {
  return wholeList((page) => getSignListFn({ ...query, page, pageSize }), pageSize)
}

/** How many sessions there are, and at each place how many of that attendance: an empty one keeps it. */
export async function getSignCounts(classId: string): Promise<number[]> {
  return ((await request.get<(number | null)[]>(paths.signCounts, { classId })) ?? []).map(Number)
}

/** When the last session ends; undefined where there is none. */
export async function getSignLateTimeFn(id: string): Promise<number | undefined> {
  return (await request.get<{ endDate?: number }>(paths.signLaterTime(id), { id }))?.endDate
}

/** Arrival at the class. */
export type ReportRecord = Dated & {
  /** 2: the class has people arrive. */
  isReport: number
  reportStartTime?: number
  reportEndTime?: number
  startTime?: number
  endTime?: number
  reportPlace?: string
  /** `isReport` 2: the learner has arrived. */
  classStudent?: { isReport?: number; reportTime?: number }
}

export async function getReportDataFn(memberId: string, classId: string): Promise<ReportRecord> {
  const askedAt = Date.now()
  const record = await request.record<ReportRecord>(paths.studentSignupStatus, { memberId, classId })
  return { ...record, askedAt }
}

/** A session with the learner's request for leave. */
export type SignState = {
  status?: Attendance
  leaveStatus?: LeaveState
  refuseReason?: string
  classSign: { name?: string; place?: string }
  classId: string
}

export function getSignState(signDetailId: string): Promise<SignState> {
  return request.record(paths.signState(signDetailId), { signDetailId })
}

export async function postAskLeaves(classId: string, signIds: string[], reason: string): Promise<void> {
  await request.post(paths.askLeaves, { signId: signIds.join(), classId, leaveReson: reason })
}
