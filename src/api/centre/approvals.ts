import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import { findById } from '@/commons/lists/findById'
import type { Page } from '@/commons/lists/usePagedList'
import { listByIds } from '@/api/inPortions'
import { summaryPaths } from '@/api/summaries'

/* Requests that pass through the hands of approvers. Times are in milliseconds. */

const root = 'api/v1/profile/approval'

const paths = {
  counts: (userId: string) => `${root}/userWorkFlowCount/${inPath(userId)}`,
  list: `${root}/list`,
  isWaiting: `${root}/ifExistTask`,
  record: (processInstanceId: string) => `${root}/desc/${inPath(processInstanceId)}`,
  decide: `${root}/operate`,
  withdraw: `${root}/revoke`,
  members: `${root}/members`,
}

/** What waits for a member, what they have decided, and their own requests. The platform spells it so. */
export type ApprovalKind = 'unApproved' | 'approved' | 'orginal'

/** 0 refused, 1 passed, 2 withdrawn, 4 under way. */
export type ApprovalStatus = 0 | 1 | 2 | 4

export type Approval = {
  processInstanceId: string
  /** What it is about, "_" and the kind of request: 1 asks for a course. */
  businessId: string
  status?: ApprovalStatus
  originator?: string
  startTime?: number
  createTime: number
  approvalType?: string
  /** Name of the course, and who offers it. */
  approvalContent?: string
  organizationName?: string
}

export type RequestedCourse = { id: string; name?: string; organization?: { name: string } }

export type ApprovalRow = Approval & { id: string }

export type ApprovalCounts = Partial<Record<ApprovalKind, number | null>>

/** How many requests each list holds; nothing at all where the platform hasn't counted. */
export function getUserWorkFlowCount(userId: string): Promise<ApprovalCounts | null> {
  return request.get(paths.counts(userId))
}

export async function getUserApprovalList(query: {
  userId: string
  type: ApprovalKind
  page: number
  pageSize: number
}): Promise<Page<ApprovalRow>> {
  return withCourses(await request.page<Approval>(paths.list, query))
}

/** A list of requests says only by an id what they are about. */
export async function withCourses(page: Page<Approval>): Promise<Page<ApprovalRow>> {
  const courses = await fetchRequestedCourses(page.items.map(({ businessId }) => subjectOf(businessId).id))
  const items = page.items.map((approval) => {
    const { id, type } = subjectOf(approval.businessId)
    const course = findById(courses, id)
    return {
      ...approval,
      id: approval.processInstanceId,
      approvalType: type,
      approvalContent: course?.name,
      organizationName: course?.organization?.name,
    }
  })
  return { ...page, items }
}

function subjectOf(businessId: string): { id: string; type?: string } {
  const [id = '', type] = businessId.split('_')
  return { id, type }
}

function fetchRequestedCourses(ids: string[]): Promise<RequestedCourse[]> {
  return listByIds(summaryPaths.course, ids)
}

/** False: the request has been decided, or waits for somebody else. */
export async function ifExistTask(processinessId: string, userId: string): Promise<boolean> {
  return !!(await request.get<boolean>(paths.isWaiting, { processinessId, userId }))
}

/** Like `ifExistTask`, for the way to a request. Where nobody can tell, it can still be read. */
export function mayWait(processinessId: string, userId: string): Promise<boolean> {
  return ifExistTask(processinessId, userId).catch(() => true)
}

/** What an approver has said. `confirmResult`: 0 refused, 1 agreed, 2 withdrawn, others are still to come. */
export type Verdict = {
  userName: string
  organizationName?: string
  confirmResult: number
  confirmTime?: number
  comment?: string
}

/** A hand that the request passes through. */
export type ApprovalNode = {
  /** 0 and 1 are people's; others are the workflow's own. */
  type: number
  name: string
  nodeOrganizationName?: string
  /** Present once the request has come this far. */
  taskId?: string
  candidateList: { userId: string; userName: string }[]
  userLists: Verdict[]
}

export type ApprovalRecord = {
  status: ApprovalStatus
  /** What a list calls `businessId`. The platform spells it so. */
  bussineId: string
  startUser: string
  startUserDepartmentName?: string
  startTime: number
  nodes: ApprovalNode[]
}

/** Null where the platform knows nothing of it. */
export async function getApprovalDesc(processInstanceId: string): Promise<ApprovalRecord | null> {
  const record = await request.get<ApprovalRecord>(paths.record(processInstanceId))
  if (!record) return null
  const nodes = (record.nodes ?? []).map((node) => ({
    ...node,
    candidateList: node.candidateList ?? [],
    userLists: node.userLists ?? [],
  }))
  return { ...record, nodes }
}

/** The course that a request is for. Undefined where it is about something else, or the course is gone. */
export async function getApprovalCourseDesc(bussineId: string): Promise<RequestedCourse | undefined> {
  const { id, type } = subjectOf(bussineId)
  return type === '1' ? (await fetchRequestedCourses([id]))[0] : undefined
}

export async function approvalOperate(decision: {
  businessId: string
  processinessId: string
  /** The opinion; may be empty. */
  approvalDesc: string
  /** 1 agrees, 0 refuses. */
  type: 0 | 1
}): Promise<void> {
  await request.get(paths.decide, decision, { isReading: false })
}

export async function approvalRevoke(businessId: string): Promise<void> {
  await request.get(paths.withdraw, { businessId }, { isReading: false })
}

export type Approver = {
  id?: string
  fullName: string
  memberDetail?: { headPortraitPath?: string }
  organization?: { companyName?: string }
}

/** `ids` are joined by a comma. */
export async function getApprovalMembers(ids: string): Promise<Approver[]> {
  return (await request.post<Approver[]>(paths.members, { ids }, { isReading: true })) ?? []
}
