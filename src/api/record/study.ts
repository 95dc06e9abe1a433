import { withFinishStatus, type FinishStatus } from '@/api/course'
import type { KnowledgeType } from '@/api/knowledge'
import { listByIds } from '@/api/inPortions'
import { inPath } from '@/commons/address/inPath'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

/* What the learner has studied, and what they have published. Times are milliseconds. */

const root = 'api/v1/profile'

const paths = {
  courses: `${root}/course/list`,
  giveUp: (id: string) => `${root}/course/giveupStudyUrl/${inPath(id)}`,
  subjects: `${root}/subject`,
  subjectProgress: `${root}/studyNumber`,
  knowledge: `${root}/knowledge`,
  deleteKnowledge: (id: string) => `${root}/myKnowledgeDel/${inPath(id)}`,
}

type Studied = {
  courseId: string
  courseInfo: { name: string; coverPath?: string; url?: string }
  /** 1: required. Arrives as a number or as text, as the others do. */
  isRequired?: number | string
  finishStatus?: FinishStatus
  /** 1: the learner has begun by themselves; others were told to. */
  type?: number
  registerTime?: number
  lastAccessTime?: number
  finishTime?: number
}
export type StudiedCourse = Studied & {
  /** Of the record. */
  id: string
  memberId?: string
}
/** Under the id of the learning path: its record has none. */
export type StudiedSubject = Studied & { id: string }

export type StudyQuery = PageQuery & {
  /** Empty: all. */
  isRequired: '' | '0' | '1'
  studyTimeOrder: 'desc' | 'asc'
}

export type CourseQuery = StudyQuery & { finishStatus: '' | '0' | '1' | '2' }

export function getProfileCourseList(query: CourseQuery): Promise<Page<StudiedCourse>> {
  return request.page(
    paths.courses,
    { findStudy: 0, businessType: 0, ...query },
    withFinishStatus<StudiedCourse>,
  )
}

export async function giveUpCourse(recordId: string): Promise<void> {
  await request.put(paths.giveUp(recordId))
}

export function getProfileSubjectList(query: StudyQuery): Promise<Page<StudiedSubject>> {
  const all = { findStudy: 0, businessType: 2, finishStatus: '', ...query }
  return request.page(paths.subjects, all, (subject: Studied) => ({
    ...withFinishStatus(subject),
    id: subject.courseId,
  }))
}

/** How many parts of a learning path are done. */
export type SubjectProgress = { id: string; finishNum: number; allNumber: number }

export function getSubjectStudyNumber(ids: string[]): Promise<SubjectProgress[]> {
  return listByIds(paths.subjectProgress, ids)
}

/** Something that the learner has published. */
export type OwnKnowledge = {
  id: string
  /** Of its file. */
  resourceId: string
  name: string
  type: KnowledgeType
  /** 0 waits for its review, 1 passed, 2 refused. */
  auditStatus: 0 | 1 | 2
  uploadMemberId?: string
  uploadTime?: number
  browseCount?: number
  downloadMemberCount?: number
}

export function getProfileKnowledge(
  query: PageQuery & { auditStatus: '' | '0' | '1' | '2'; timeOrder: 'desc' | 'asc' },
): Promise<Page<OwnKnowledge>> {
  return request.page(paths.knowledge, query)
}

export async function delProfileKnowledge(id: string): Promise<void> {
  await request.put(paths.deleteKnowledge(id))
}
