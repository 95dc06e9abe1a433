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

export async function getPellowList(
  query: PageQuery & { finishStatus: '' | 0 | 1 },
): Promise<Page<LightLesson>> {
  const answer = await request.get<{ items?: LightLesson[] | null } | null>(
    'api/v1/profile/getPellowList',
    query,
  )
  const items = answer?.items ?? []
  // The platform doesn't count them: a short page is the last one.
  return { items, recordCount: items.length < query.pageSize ? 0 : Infinity }
}
