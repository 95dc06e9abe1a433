import type { SignDetail } from '../../../src/api/class.ts'
import type { BusinessRecord } from '@/api/records'
import type { ClassEntry } from '@/api/class'
import type { Area } from '../index.ts'
import { someOf, type ById, type ByIds } from '../lists.ts'
import { refuse } from '../refusal.ts'
import { day, minute } from '../time.ts'

const unknownCode = 900005

const classes: BusinessRecord[] = [
  { id: 'class-lead', className: '第一次带团队（冬季班）', joinNumber: 36 },
  { id: 'class-first-aid', className: '急救员实操班', joinNumber: 24 },
]

/** Classes and their attendance. A code that is older than ten minutes no longer counts. */
export const area: Area = (app, { sessions }) => {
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
