import { listByIds } from './inPortions'

/** A course, class, exam ... as its area describes it. Names and counts differ by kind. */
export type Summary = {
  id: string
  name?: string
  className?: string
  /** Title of a live broadcast. */
  subject?: string
  coverPath?: string
  coverIdPath?: string
  /** Live broadcasts and surveys. */
  viewNumber?: number
  /** Exams. */
  joinPersonTime?: number
  /** Classes. */
  joinNumber?: number
  /** Courses, subjects and outside activities. */
  visits?: number
  /** Of a subject that is a page of its own. */
  url?: string
  /** 3: a subject on another site. */
  subjectType?: number
}

/** Courses and subjects share an address. */
export const summaryPaths = {
  class: 'api/v1/training/student/class-info/front/find-by-ids',
  live: 'api/v1/course-study/gensee/front/find-by-ids',
  exam: 'api/v1/exam/exam/front/find-by-ids',
  /** For visitors who are not signed in. */
  examOfGuest: 'api/v1/exam/exam/front/find-by-ids-old',
  survey: 'api/v1/exam/research-activity/front/find-by-ids',
  course: 'api/v1/course-study/course-info/front/find-by-ids',
  outside: 'api/v1/training/external-activity/list',
}

export type SummaryKind = keyof typeof summaryPaths

export function fetchSummaries(kind: SummaryKind, ids: string[]): Promise<Summary[]> {
  return listByIds(summaryPaths[kind], ids)
}
