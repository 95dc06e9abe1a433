import type { AppConfig } from '../../../src/api/appConfig.ts'
import type { ClassEntry, OutsideActivity, OutsideSubject } from '../../../src/api/outsideResource.ts'
import type { Area } from '../index.ts'

const day = 24 * 3600 * 1000

/** What visitors meet at the door: the newest version of the app, and the things that other systems link to. */
export const entrance: Area = (app, { sessions }) => {
  app.get('/app/app-config.json', (): AppConfig => ({
    iosversion: '2.2.5',
    androidversion: '2.2.5',
    iosaddrs: 'https://store.example/learn',
    androidaddrs: 'https://learn.example/learn.apk',
    guestFlag: 'false',
    guestInfo: { account: 'guest', company: 'Orvane学堂' },
  }))

  app.get<{ Params: { id: string } }>('/api/v1/course-study/subject/:id', (request): OutsideSubject => ({
    subjectType: 1,
    publishClient: request.params.id === 'computer-only' ? 1 : 0,
  }))

  app.get<{ Params: { id: string } }>(
    '/api/v1/training/external-activity/:id',
    (request): OutsideActivity => {
      sessions.memberOf(request)
      return { id: request.params.id, url: `${request.protocol}://${request.host}/#/home` }
    },
  )
  app.post('/api/v1/training/external-activity/visits/:id', () => ({}))
  app.post('/api/v1/training/external-activity-progress/student/registering/:id', () => ({}))

  /** "enrolled": the visitor is a member; "later": enrolment opens tomorrow; any other class is open. */
  app.get<{ Params: { id: string } }>(
    '/api/v1/training/student/class-info/outside/:id',
    (request): ClassEntry => {
      sessions.memberOf(request)
      const { id } = request.params
      return {
        ...(id === 'enrolled' && { classStudent: { status: 2 } }),
        registerStartTime: Date.now() + (id === 'later' ? day : -day),
        currentTime: Date.now(),
      }
    },
  )
}
