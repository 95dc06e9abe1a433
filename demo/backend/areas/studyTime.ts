import type { Period } from '@/api/centre/profile'
import type { StudiedCourse } from '@/api/centre/studyTime'
import type { Area } from '../index.ts'
import { pageOf, type Paged } from '../lists.ts'
import { day, timeOf } from '../time.ts'
import { createDeeds } from './record/deeds.ts'
import { createLightLessons } from './record/lightLessons.ts'
import { isOldHand } from './record/past.ts'

const root = '/api/v1/profile/learnTime'

type Query = Paged & { Querystring: Partial<Period> }

/** The courses in which members have spent their time: the one begun last comes first. */
export const area: Area = (app, { of, sessions }) => {
  const isWithin =
    ({ startTime, endTime }: Partial<Period>) =>
    (course: StudiedCourse) => {
      if (!startTime || !endTime) return true
      const begun = Number(course.beginTime)
      return begun >= timeOf(`${startTime} 00:00`) && begun < timeOf(`${endTime} 00:00`) + day
    }

  app.get<Query>(`${root}/getLearnCourseDatas`, (request) => {
    const studied = of(createDeeds)
      .listOf(sessions.memberOf(request), 'course')
      .filter(({ seconds }) => seconds)
      .sort((one, other) => other.begunAt! - one.begunAt!)
      .map(({ thing, finishStatus, begunAt, seconds }): StudiedCourse => ({
        id: `studied-${thing.id}`,
        courseId: thing.id,
        name: thing.name,
        finishStatus,
        beginTime: begunAt,
        totalStudyTime: seconds,
      }))
    return pageOf(studied.filter(isWithin(request.query)), request.query)
  })

  app.get<Query>(`${root}/getPellowList`, (request) => {
    const lessons = of(createLightLessons).map(({ finishStatus, ...lesson }): StudiedCourse => ({
      ...lesson,
      finishStatus: finishStatus ? 2 : 1,
    }))
    return pageOf(isOldHand(sessions.memberOf(request)) ? lessons : [], request.query)
  })
  app.get('/demo-backend/light-learning/*', (_request, reply) =>
    reply
      .type('text/html')
      .send('<!doctype html><meta charset="utf-8"><title>Pellow</title><h1>三分钟，学一点</h1>'),
  )
}
