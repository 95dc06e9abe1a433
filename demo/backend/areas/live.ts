import type { BusinessRecord } from '@/api/records'
import type { Area } from '../index.ts'
import { someOf, type ByIds } from '../lists.ts'

/** Live broadcasts. */
const broadcasts: BusinessRecord[] = [
  { id: 'live-service', subject: '门店服务直播：把投诉变成回头客', viewNumber: 158 },
]

export const area: Area = (app) => {
  app.get<ByIds>('/api/v1/course-study/gensee/front/find-by-ids', (request) =>
    someOf(broadcasts, request.query.ids),
  )
}
