import type { BusinessRecord } from '@/api/records'
import type { OutsideActivity } from '@/api/activity'
import type { Area } from '../index.ts'
import { someOf, type ById, type ByIds } from '../lists.ts'

const root = '/api/v1/training'

/** Outside activities: what takes place on other sites. */
const outside: BusinessRecord[] = [
  { id: 'outside-fair', name: '秋季行业交流会', visits: 41, url: '{origin}/app/pages/industry-fair' },
]

export const area: Area = (app, { sessions }) => {
  app.get<ByIds>(`${root}/external-activity/list`, (request) => someOf(outside, request.query.ids))
  app.get<ById>(`${root}/external-activity/:id`, (request): OutsideActivity => {
    sessions.memberOf(request)
    return { id: request.params.id, url: '{origin}/#/home' }
  })
  app.post(`${root}/external-activity/visits/:id`, () => ({}))
  app.post(`${root}/external-activity-progress/student/registering/:id`, () => ({}))
}
