import { request } from '@/commons/request'

const paths = { offlineStudyTime: 'api/v1/course-study/course-front/batch-study-progress' }

/** What was studied of one course section without a network; all times but `createTime` in seconds. */
export type OfflineStudy = {
  courseId: string
  sectionId: string
  studyTime: number
  /** Length of a video or audio file. */
  resourcesTime: number
  /** Second reached in it; "0" for documents. */
  lessonLocation: '0' | number
  /** When the study began: milliseconds. */
  createTime: number
}

export async function sendOfflineStudy(data: OfflineStudy[], organizationId: string): Promise<void> {
  await request.post(paths.offlineStudyTime, { data, organizationId })
}
