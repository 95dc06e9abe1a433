/*
 * Supplies a short fixed list of learning path records and one detail route. The two don't meet
 * here: the route answers from the id alone, without looking it up in the list.
 */
import type { BusinessRecord } from '@/api/records'
import type { OutsideSubject } from '@/api/path'
import { bannerPath } from '../banners.ts'
import type { Area } from '../index.ts'
import type { ById } from '../lists.ts'

/** Learning paths, which the platform calls subjects. */
export function createPaths(): BusinessRecord[] {
  return [
    { id: 'subject-newcomer', name: '新员工三十天', visits: 612, coverPath: bannerPath('newcomer', false) },
    { id: 'subject-manager', name: '店长成长之路', visits: 388, coverPath: bannerPath('season', false) },
    {
      id: 'subject-safety-page',
      name: '安全生产月专题页',
      visits: 274,
      url: '/subject/static-link/subject-safety-page',
    },
    {
      id: 'subject-partner',
      name: '合作院校：零售管理',
      visits: 95,
      subjectType: 3,
      url: '{origin}/app/pages/retail-college',
    },
  ]
}

export const area: Area = (app) => {
  // 'computer-only' yields publishClient 1, and every other id yields 0.
  app.get<ById>('/api/v1/course-study/subject/:id', (request): OutsideSubject => ({
    subjectType: 1,
    publishClient: request.params.id === 'computer-only' ? 1 : 0,
  }))
}
