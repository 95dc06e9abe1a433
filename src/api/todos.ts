import { request } from '@/commons/request'
import { dated, type Dated } from '@/commons/lists/justChanged'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { withCourses, type Approval, type ApprovalRow } from './centre/approvals'
import type { WorkStatus } from './homework'

/* What waits for the signed-in member. Times are in milliseconds. */

const paths = {
  surveys: 'api/v1/training/activity-student-progress/evaluate-satisfaction',
  papers: 'api/v1/exam/to-do/mark-papers/page',
  mayMark: 'api/v1/exam/exam/front/validate-mark-paper',
  works: 'api/v1/course-study/study-task/audit-works',
  reports: 'api/v1/training/class-student-report',
  approvals: 'api/v1/system/student-approved-record-like',
}

type Listed<Row> = (query: PageQuery) => Promise<Page<Row & { id: string }>>

/** Reads a list whose records are known by `idOf`: not all of them have an id of their own. */
function listOf<Row>(path: string, idOf: (row: Row) => string | undefined): Listed<Row> {
  const withId = (row: Row): Row & { id: string } => ({ ...row, id: idOf(row) ?? '' })
  return (query) => request.page(path, query, withId)
}

/** How satisfied a learner is with a class. */
export type SatisfactionSurvey = {
  id?: string
  /** 0 not answered, 1 answered, others too late. */
  finishStatus: number
  classActivity: {
    createTime: number
    businessName: string
    startTime?: number
    endTime?: number
    /** Of the survey. */
    businessId: string
    /** Of the class. */
    ownerId: string
    finishStatus?: number
    /** `status` 7: closed. */
    classInfo?: { className: string; status: number }
  }
}

export const getMessageSatisfiedResearchs = listOf<SatisfactionSurvey>(
  paths.surveys,
  ({ id, classActivity }) => id ?? `${classActivity.businessId} ${classActivity.ownerId}`,
)

/** An exam paper that waits for somebody to mark it. */
export type PaperToMark = Dated & {
  createTime: number
  /** Of the attempt. */
  targetId: string
  /** Set once it is marked. */
  submitTime?: number
  examRecord?: {
    submitTime?: number
    /** Hundredths of a point. */
    score?: number
    exam: {
      /** 1 exam, 2 course, 3 subject, 4 class, 5 live broadcast, 6 position. */
      sourceType: number
      name: string
      /** Who marks doesn't see whose paper it is. */
      anonymityMark?: number | boolean
    }
    member?: Person
  }
}

type Person = { fullName: string; organization?: { name: string } }

const papersToMark = listOf<PaperToMark>(paths.papers, ({ targetId }) => targetId)
export const getMessageMarkPapers: typeof papersToMark = (query) => dated(papersToMark(query))

/** False: somebody else has marked the paper. */
export async function messageMarkPaper(examRecordId: string): Promise<boolean> {
  return (await request.get<{ status?: number }>(paths.mayMark, { examRecordId }))?.status === 1
}

/** Homework that waits for a review. */
export type WorkToReview = {
  /** Of the submission. */
  id: string
  taskId: string
  createTime: number
  commitTime?: number
  auditTime?: number
  finishStatus?: WorkStatus | 0
  /** Counts where `finishStatus` is missing: 0 passed, 1 sent back, else it waits. The platform spells it so. */
  approvalStutas?: 0 | 1
  /** `businessType`: 0 course, 1 subject, 2 class, 3 others. */
  studyTask?: { businessType: number; name: string }
  /** These stand for the task and the person where the records themselves are missing. */
  taskName?: string
  submitName?: string
  orgName?: string
  member?: Person
  /** Tenths of a point. */
  score?: number
}

export const getMessageAuditWorks = listOf<WorkToReview>(paths.works, ({ id }) => id)

/** Places in a class for which the member names people. */
export type ClassReport = {
  id: string
  createTime: number
  classInfo?: { className: string }
  /** 0 nobody named, 1 under way, others too late. */
  status: number
  reportNum?: number
  reportNumFinish?: number
  endTime?: number
}

export const getMessageReport = listOf<ClassReport>(paths.reports, ({ id }) => id)

/** Requests that the member decides on. */
export async function getMessageApproval(query: PageQuery & { userId: string }): Promise<Page<ApprovalRow>> {
  return withCourses(await request.page<Approval>(paths.approvals, { ...query, type: 'unApproved' }))
}
