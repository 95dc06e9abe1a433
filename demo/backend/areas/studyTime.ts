/*
 * Answers two questions about a chosen period: which courses a member spent time in, and which
 * light lessons they took. For courses it joins two sources: the deeds say which courses there are
 * and how far they got, the logs say how long was spent.
 */
import type { Period } from '@/api/centre/profile'
import type { StudiedCourse } from '@/api/centre/studyTime'
import type { Area } from '../index.ts'
import { itemsOf, only, pageOf, type Paged } from '../lists.ts'
import { isWithin } from '../time.ts'
import { createStudyRecords } from './course/studyRecords.ts'
import { createDeeds } from './record/deeds.ts'
import { createLightLessons } from './record/lightLessons.ts'
import { isOldHand } from './record/past.ts'

const root = '/api/v1/profile/learnTime'

type Sent = Omit<StudiedCourse, 'id'>
type Query = Paged & { Querystring: Partial<Period> }

/** The courses in which members have spent the time of a period: the one begun last comes first. */
export const area: Area = (app, { of, sessions }) => {
  const { logs, findSection } = of(createStudyRecords)

  app.get<Query>(`${root}/getLearnCourseDatas`, (request) => {
    const member = sessions.memberOf(request)
    // Narrowed to the member and the period once, so every sum below covers just that time.
    const own = logs.filter(
      ({ memberId, startedAt }) => memberId === member.id && isWithin(request.query, startedAt),
    )
    // Logs name sections, not courses, so each is traced to its course first. Two logs of 60 and
    // 120 seconds in sections of one course give 180; a section that isn't found adds nothing.
    const secondsOf = (courseId: string): number =>
      own
        .filter(({ sectionId }) => findSection(sectionId)?.courseId === courseId)
        .reduce((sum, { seconds }) => sum + seconds, 0)
    // Status and begin time belong to the course as a whole, so `beginTime` may lie before the
    // period.
    const studied = of(createDeeds)
      .listOf(member, 'course')
      .sort((one, other) => other.begunAt! - one.begunAt!)
      .map(({ thing, finishStatus, begunAt }): Sent => ({
        courseId: thing.id,
        name: thing.name,
        finishStatus,
        beginTime: begunAt,
        totalStudyTime: secondsOf(thing.id),
      }))
    // Courses without time in the period go before paging, or pages would come out short.
    return pageOf(
      studied.filter(({ totalStudyTime }) => totalStudyTime),
      request.query,
    )
  })

  app.get<Query>(`${root}/getPellowList`, (request) => {
    // Anyone who isn't an old hand gets an empty list, whatever the period.
    const lessons = isOldHand(sessions.memberOf(request)) ? of(createLightLessons) : []
    const studied = lessons
      .filter(({ startTime }) => isWithin(request.query, startTime))
      .map((lesson): Sent => only(lesson, 'name', 'linkUrl', 'startTime', 'totalStudyTime', 'finishStatus'))
    return itemsOf(studied, request.query)
  })
  app.get('/demo-backend/light-learning/*', (_request, reply) =>
    reply
      .type('text/html')
      .send('<!doctype html><meta charset="utf-8"><title>Pellow</title><h1>三分钟，学一点</h1>'),
  )
}
