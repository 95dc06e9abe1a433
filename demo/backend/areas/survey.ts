import type { BusinessRecord } from '@/api/records'
import type { Area } from '../index.ts'
import { someOf, type ByIds } from '../lists.ts'

const surveys: BusinessRecord[] = [{ id: 'survey-first-week', name: '第一周感受调研', viewNumber: 73 }]

export const area: Area = (app) => {
  app.get<ByIds>('/api/v1/exam/research-activity/front/find-by-ids', (request) =>
    someOf(surveys, request.query.ids),
  )
}
