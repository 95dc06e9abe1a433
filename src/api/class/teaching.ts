import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import { dated, type Dated } from '@/commons/lists/justChanged'
import type { Page } from '@/commons/lists/usePagedList'
import type { ClassStatus } from './classInfo'
import { classPaths as paths } from './paths'
import type { ClassGroup } from './people'
import { wholeList } from '../wholeList'

/* What a head teacher does for their classes. Times are milliseconds. */

export type ManagedClass = {
  id: string
  className: string
  status: ClassStatus
  /** Only one of type 1 takes attendance. */
  classType: 1 | 2
  /** 1: held by somebody else, the app doesn't open it. */
  trainType?: number
  startTime?: number
  endTime?: number
  organization?: { name: string }
  implementOrganization?: { name: string }
  /** Names, separated by blanks. */
  teachers?: string
  bannerPath?: string
}

export function getProfileTrainList(page: number, pageSize: number): Promise<Page<ManagedClass>> {
  return request.page(paths.trainList, { page, pageSize, isFilter: 1 })
}

/* Who wants to come */

export type SignUp = Dated & {
  id: string
  memberId: string
  /** 1 waits, 2 accepted, 3 refused. */
  status: 1 | 2 | 3
  registerReason?: string
  companyName?: string
  member: { fullName: string; headPortraitPath?: string; phoneNumber?: string }
}

export function getSignUps(
  classId: string,
  query: { page: number; pageSize: number; fullName?: string },
): Promise<Page<SignUp>> {
  return dated(request.page(paths.enlists, { type: 1, classId, ...query }))
}

/** One of those who may come. `isReport` 2: has arrived. */
export type Arrival = Dated & { id: string; isReport?: number; member: { fullName: string } }

/** By whether they have arrived; empty: all. */
export function getArrivals(
  classId: string,
  query: { page: number; pageSize: number; isReport: 1 | 2 | '' },
): Promise<Page<Arrival>> {
  return dated(request.page(paths.enlists, { type: 2, classId, ...query }))
}

/** False: the platform has changed nothing. */
export async function putTrainAudit(ids: string[], status: 2 | 3, auditReason = ''): Promise<boolean> {
  const decision = { status, ids: JSON.stringify(ids), auditReason }
  return !!(await request.put<unknown>(paths.audit, decision, { text: true }))
}

export async function setProfileReportStatus(ids: string[], isReport: 1 | 2): Promise<void> {
  await request.put(paths.reportStatusUpdate, { ids: JSON.stringify(ids), isReport })
}

/* Who is there */

export type Trainee = {
  id: string
  memberId: string
  member: {
    fullName: string
    /** Of the account. */
    name: string
    headPortraitPath?: string
    sex?: 0 | 1
    phoneNumber?: string
  }
  organizationName?: string
  companyName?: string
  /** How they came into the class. */
  sourceType?: number
}

export function getProfileStudentList(
  classId: string,
  query: { page: number; pageSize: number; fullName: string },
): Promise<Page<Trainee>> {
  return request.page(paths.student, { type: 2, classId, ...query })
}

/** A department that puts people forward. */
export type ReportSource = {
  id: string
  organization: { name: string }
  reportNum?: number
  reportNumFinish?: number
}

export function getProfileReportList(
  classId: string,
  page: number,
  pageSize: number,
): Promise<Page<ReportSource>> {
  return request.page(paths.reportSources(classId), { id: classId, page, pageSize })
}

export type ReportedMember = {
  id: string
  member: { fullName: string; headPortraitPath?: string; jobName?: string }
  createMember?: { fullName: string }
}

export function getProfileReportInfo(classId: string, sourceId: string): Promise<ReportedMember[]> {
  return request.list(paths.reportList, { classId, sourceId })
}

/* Groups */

export function getProfileGroupList(classId: string): Promise<ClassGroup[]> {
  return request.list(paths.group, { classId })
}

export type GroupMember = {
  /** Of the entry, not of the member. */
  id: string
  member: {
    fullName: string
    name: string
    headPortraitPath?: string
    organization?: { name: string }
  }
  /** How many of the class are in no group. */
  unGroupNum?: number
}

/** Without a `groupId`, those in no group. */
export function getProfileGroupStudent(
  classId: string,
  groupId: string,
  query: { page: number; pageSize: number; name: string },
): Promise<Page<GroupMember>> {
  return request.page(paths.groupStudent, { classId, groupId, ...query })
}

export function getWholeGroup(classId: string, groupId: string): Promise<GroupMember[]> {
  return wholeList((page, pageSize) => getProfileGroupStudent(classId, groupId, { page, pageSize, name: '' }))
}

export async function addProfileGroup(classId: string, name: string): Promise<void> {
  await request.post(paths.editGroup, { classId, name })
}

export async function editProfileGroup(id: string, name: string): Promise<void> {
  await request.put(`${paths.editGroup}/name/${inPath(id)}`, { id, name })
}

export async function delProfileGroup(id: string): Promise<void> {
  await request.delete(`${paths.editGroup}/${inPath(id)}`)
}

export async function addProfileStudent(ids: string[], groupId: string): Promise<void> {
  await request.post(paths.addStudent, { ids: JSON.stringify(ids), groupId })
}

export async function delProfileStudent(id: string, groupId: string): Promise<void> {
  await request.put(paths.delStudent(id), { id, groupId })
}
