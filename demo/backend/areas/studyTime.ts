import type { Period } from '@/api/centre/profile'
import type { StudiedCourse } from '@/api/centre/studyTime'
import type { Area } from '../index.ts'
import { pageOf, type Paged } from '../lists.ts'
import { day } from '../time.ts'
import { isOldHand } from './centre/index.ts'
import { createCourses } from './course/courses.ts'
import { createStudyRecords } from './course/studyRecords.ts'

const root = '/api/v1/profile/learnTime'

type Query = Paged & { Querystring: Partial<Period> }

/** The courses in which members have spent their time, the last one first. */
export const area: Area = (app, { of, sessions }) => {
  const { courses, archive } = of(createCourses)
  const studies = of(createStudyRecords)

  const isWithin =
    ({ startTime, endTime }: Partial<Period>) =>
    (course: StudiedCourse) => {
      if (!startTime || !endTime) return true
      const begun = Number(course.beginTime)
      return begun >= Date.parse(startTime) && begun < Date.parse(endTime) + day
    }

  app.get<Query>(`${root}/getLearnCourseDatas`, (request) => {
    const member = sessions.memberOf(request)
    const logs = studies.logs.filter(({ memberId }) => memberId === member.id)
    const studied = [...courses, ...archive].flatMap((course): StudiedCourse[] => {
      const own = logs.filter(({ sectionId }) => studies.findSection(sectionId)?.courseId === course.id)
      if (!own.length) return []
      return [
        {
          id: `studied-${course.id}`,
          courseId: course.id,
          name: course.name,
          finishStatus: studies.courseStatusOf(member.id, course),
          beginTime: Math.min(...own.map(({ startedAt }) => startedAt)),
          totalStudyTime: own.reduce((sum, { seconds }) => sum + seconds, 0),
        },
      ]
    })
    // Who has been here for long has a past.
    const earlier = courses
      .filter(({ id }) => isOldHand(member) && !studied.some(({ courseId }) => courseId === id))
      .slice(0, 24)
      .map(({ id, name }, index): StudiedCourse => ({
        id: `studied-${id}`,
        courseId: id,
        name,
        finishStatus: index % 4 === 1 ? 1 : 2,
        beginTime: Date.now() - (index * 19 + 4) * day,
        studyTotalTime: 36.5 + ((index * 47) % 130),
      }))
    return pageOf([...studied, ...earlier].filter(isWithin(request.query)), request.query)
  })

  app.get<Query>(`${root}/getPellowList`, (request) => {
    const lessons = ['三分钟学会微笑服务', '一张图看懂退换货', '听客户把话说完'].map(
      (name, index): StudiedCourse => ({
        id: `light-${index + 1}`,
        name,
        finishStatus: index ? 1 : 2,
        linkUrl: `{origin}/demo-backend/light-learning/${index + 1}`,
        startTime: Date.now() - (index + 1) * 6 * day,
        totalStudyTime: 190 - index * 45,
      }),
    )
    return pageOf(isOldHand(sessions.memberOf(request)) ? lessons : [], request.query)
  })
  app.get('/demo-backend/light-learning/:id', (_request, reply) =>
    reply
      .type('text/html')
      .send('<!doctype html><meta charset="utf-8"><title>Pellow</title><h1>三分钟，学一点</h1>'),
  )
}
