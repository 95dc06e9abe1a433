import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

/** What the learner has studied on the light-learning site, which the platform hears of a day later. */
export type LightLesson = {
  id: string
  name: string
  /** Its place on that site. */
  linkUrl: string
  coverUrl?: string
  /** 1: the cover is a square. */
  type?: number
  /** Seconds. */
  totalStudyTime?: number
  /** 0: still learning. */
  finishStatus?: number
  /** Percent. */
  progress?: number
  courseHours?: number
  credit?: number
}

export function getPellowList(query: PageQuery & { finishStatus: '' | 0 | 1 }): Promise<Page<LightLesson>> {
  return request.page('api/v1/profile/getPellowList', query)
}
