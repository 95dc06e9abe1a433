/*
 * Answers a request for live broadcasts by their ids, from a fixed list covering those to come, on
 * air and over. The list is made once, and the route picks from it by the ids in the query.
 */
import type { LiveRow } from '@/api/activity'
import type { BusinessRecord } from '@/api/records'
import type { Area } from '../index.ts'
import { someOf, type ByIds } from '../lists.ts'
import { day, minute } from '../time.ts'

type Broadcast = BusinessRecord & LiveRow

/** In every state, and always one that begins in a few minutes. */
export function createBroadcasts(): Broadcast[] {
  // One moment serves all start times. Each status is written by hand beside its time, so the two
  // have to be changed together: live-windows began 20 minutes ago and lasts 90, which leaves 70
  // and fits status 2.
  const now = Date.now()
  return [
    {
      id: 'live-service',
      subject: '门店服务直播：把投诉变成回头客',
      viewNumber: 158,
      startTime: now + 2 * minute,
      estimateDuration: 45,
      status: 1,
      coverPath: 'app/covers/customer-talk.svg',
    },
    {
      id: 'live-windows',
      subject: '新春橱窗陈列现场讲解',
      viewNumber: 364,
      startTime: now - 20 * minute,
      estimateDuration: 90,
      status: 2,
    },
    {
      id: 'live-leaders',
      subject: '店长夜话：怎样开好一次班前会',
      viewNumber: 0,
      startTime: now + day,
      estimateDuration: 60,
      status: 1,
    },
    {
      id: 'live-safety',
      subject: '安全生产月开讲：身边的隐患',
      viewNumber: 1290,
      startTime: now - 12 * day,
      estimateDuration: 75,
      status: 3,
      courseNumber: 0,
    },
    {
      id: 'live-hotline',
      subject: '热线同事的一天',
      viewNumber: 731,
      startTime: now - 30 * day,
      estimateDuration: 45,
      status: 3,
      courseNumber: 2,
    },
    {
      id: 'live-annual',
      subject: '年度培训总结会',
      viewNumber: 2210,
      startTime: now - 40 * day,
      estimateDuration: 120,
      status: 4,
      courseNumber: 1,
    },
  ]
}

export const area: Area = (app, { of }) => {
  // Taken at setup and not per request, so start times stay put between requests.
  const broadcasts = of(createBroadcasts)
  app.get<ByIds>('/api/v1/course-study/gensee/front/find-by-ids', (request) =>
    someOf(broadcasts, request.query.ids),
  )
}
