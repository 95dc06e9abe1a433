import type { Grade, Period, StudyStatistics } from '@/api/centre/profile'
import type { ExchangeKind } from '@/api/points/flow'
import type { Area } from '../../index.ts'
import { isWithin } from '../../time.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { createEarnings } from '../points/earnings.ts'
import { createPurses, type PointsEntry } from '../points/purses.ts'
import { gradeFor } from '../points/rules.ts'
import { management } from './manage/index.ts'
import { firmMenu } from './menu.ts'

const own = '/api/v1/profile'

/** What the personal centre shows first: figures, open tasks, the menu, and who may do what for others. */
export const area: Area = (app, demo) => {
  management(app, demo)
  const { of, rules, sessions } = demo
  rules.set('APP_USER_CENTER_CONFIG', firmMenu)
  const studies = of(createStudyRecords)
  const purseOf = of(createPurses)
  const earnings = of(createEarnings)

  /* Figures */

  app.get(`${own}/grade`, (request): Grade & { totalScore: number } => {
    const member = sessions.memberOf(request)
    const { entries, totalScore } = purseOf(member)
    const earned = entries.reduce((sum, { score }) => sum + Math.max(0, score), 0)
    return { totalScore, integralGrade: gradeFor(earned) }
  })
  type OfPeriod = { Querystring: Partial<Period> }
  app.get<OfPeriod>('/api/v1/course-study/course-study-progress/statistics', (request): StudyStatistics => {
    const member = sessions.memberOf(request)
    const studied = studies.logs.filter(
      ({ memberId, startedAt }) => memberId === member.id && isWithin(request.query, startedAt),
    )
    const secondsOf = (wasAtComputer: boolean): number =>
      studied
        .filter(({ isAtComputer = false }) => isAtComputer === wasAtComputer)
        .reduce((sum, { seconds }) => sum + seconds, 0)
    const earnedBy = (source: PointsEntry['typeStr']): number =>
      purseOf(member)
        .entries.filter(({ typeStr, score }) => typeStr === source && score > 0)
        .filter(({ createTime }) => isWithin(request.query, createTime))
        .reduce((sum, { score }) => sum + score, 0)
    return {
      studyTime: [secondsOf(true), secondsOf(false), 0],
      integral: {
        ...{ study: earnedBy('学习'), exam: earnedBy('考试'), community: earnedBy('社区') },
        ...{ exchange: earnedBy('兑换'), lottery: earnedBy('抽奖'), other: earnedBy('其他') },
      },
    }
  })
  app.get<OfPeriod>('/api/v1/custom/courseHour-credit/course-hour-and-credit', (request) => {
    const member = sessions.memberOf(request)
    const { startTime, endTime } = request.query
    // What was exchanged may have been earned the year before.
    const earned = (kind: ExchangeKind): number => Math.max(0, earnings.of(member, kind, startTime, endTime))
    return { courseHour: earned(1), credit: earned(0) }
  })

  /* Who may do what */

  app.get('/api/v1/training/lecturer/is-lecturer', (request) =>
    sessions.memberOf(request).roles.includes('lecturer'),
  )
  app.get(`${own}/train/isTeacher`, (request) => sessions.memberOf(request).roles.includes('headTeacher'))
  app.get(`${own}/expert/isExpert`, (request) => {
    const { id, roles } = sessions.memberOf(request)
    return roles.includes('expert') ? { id: `expert-${id}`, auditStatus: 1, activeStatus: 1 } : null
  })
  app.get('/api/v1/system/grant/check-display-myplw', (request) => !!sessions.memberOf(request))
}
