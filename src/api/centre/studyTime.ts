import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import type { Period } from './profile'

const own = 'api/v1/profile/learnTime'

const paths = {
  courses: `${own}/getLearnCourseDatas`,
  lightLearning: `${own}/getPellowList`,
}

/** A course in which the learner has spent time. */
export type StudiedCourse = {
  id: string
  /** Missing where the record is about a page of its own. */
  courseId?: string
  name: string
  /** The course, where `name` is a part of it. */
  courseInfo?: { name: string }
  finishStatus?: number
  linkUrl?: string
  beginTime?: number | string
  startTime?: number | string
  /** Minutes. */
  studyTotalTime?: number
  /** Seconds; counts where there are no minutes. */
  totalStudyTime?: number
}

/** The firm's own courses, or those of the light-learning product. */
export type StudySource = '1' | '2'

export function fetchStudiedCourses(
  source: StudySource,
  period: Period,
  page: number,
  pageSize: number,
): Promise<Page<StudiedCourse>> {
  const kind = source === '2' ? { finishStatus: '' } : { businessType: 0, registerTimeOrder: 'desc' }
  const query = { ...kind, page, pageSize, ...period }
  const courseOf = (sent: Omit<StudiedCourse, 'id'>): StudiedCourse => ({
    ...sent,
    // Records of several parts name the same course, and have no ids of their own.
    id: `${sent.courseId ?? sent.linkUrl ?? ''} ${sent.name}`,
    // A light lesson is under way (0) or finished.
    finishStatus: source === '1' ? sent.finishStatus : sent.finishStatus === 0 ? 1 : 2,
  })
  return request.page(source === '2' ? paths.lightLearning : paths.courses, query, courseOf)
}
