import type { SignDetail } from '../../../src/api/class.ts'
import type { BusinessRecord } from '@/api/records'
import type { ClassRow } from '@/api/activity'
import type { ClassEntry } from '@/api/class'
import type { Area } from '../index.ts'
import { someOf, type ById, type ByIds } from '../lists.ts'
import { refuse } from '../refusal.ts'
import { day, minute } from '../time.ts'

const unknownCode = 900005

export type DemoClass = BusinessRecord & ClassRow

/** Under way, enrolling, over, and one that somebody else holds. */
export function createClasses(): DemoClass[] {
  const now = Date.now()
  return [
    {
      id: 'class-lead',
      className: '第一次带团队（冬季班）',
      joinNumber: 36,
      status: 5,
      organization: { name: '人力资源部' },
      startTime: now - 3 * day,
      endTime: now + 25 * day,
    },
    {
      id: 'class-first-aid',
      className: '急救员实操班',
      joinNumber: 24,
      status: 3,
      organization: { name: '安全生产部' },
      startTime: now + 6 * day,
      endTime: now + 8 * day,
    },
    {
      id: 'class-mba',
      className: '零售管理高级研修班（外派）',
      joinNumber: 8,
      status: 5,
      organization: { name: '人力资源部' },
      startTime: now - 20 * day,
      endTime: now + 100 * day,
      trainType: 1,
    },
    {
      id: 'class-autumn',
      className: '第一次带团队（秋季班）',
      joinNumber: 41,
      status: 7,
      organization: { name: '人力资源部' },
      startTime: now - 90 * day,
      endTime: now - 60 * day,
    },
  ]
}

/** Classes and their attendance. A code that is older than ten minutes no longer counts. */
export const area: Area = (app, { of, sessions }) => {
  const classes = of(createClasses)
  const root = '/api/v1/training/student/class-sign'
  const codeLife = 10 * minute

  app.get<ByIds>('/api/v1/training/student/class-info/front/find-by-ids', (request) =>
    someOf(classes, request.query.ids),
  )
  /** "enrolled": the visitor is a member; "later": enrolment opens tomorrow; any other class is open. */
  app.get<ById>('/api/v1/training/student/class-info/outside/:id', (request): ClassEntry => {
    sessions.memberOf(request)
    const { id } = request.params
    return {
      ...(id === 'enrolled' && { classStudent: { status: 2 } }),
      registerStartTime: Date.now() + (id === 'later' ? day : -day),
      currentTime: Date.now(),
    }
  })

  app.post<{ Params: { signId: string }; Body: { timeStamp?: string } }>(
    `${root}/sign-in/:signId`,
    (request): SignDetail => {
      const { id } = sessions.memberOf(request)
      const { signId } = request.params
      const now = Date.now()
      if (!signId.startsWith('sign-')) refuse(unknownCode)
      if (now - Number(request.body.timeStamp) > codeLife) return { signId }
      return {
        id: `${signId}-${id}`,
        signId,
        classSign: { startTime: now - codeLife, endTime: now + codeLife },
      }
    },
  )
  app.post<{ Body: { classId: string } }>(`${root}/report`, (request) => {
    sessions.memberOf(request)
    return request.body.classId.startsWith('class-') ? 1 : refuse(unknownCode)
  })
}
