import type { Grade, OpenTask, Period, StudyStatistics } from '@/api/centre/profile'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { pageOf, type ById, type Paged } from '../../lists.ts'
import { day } from '../../time.ts'
import { createCourses } from '../course/courses.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { createAttempts } from '../exam/attempts.ts'
import { createPurses } from '../points/purses.ts'
import { firmMenu } from './menu.ts'

const own = '/api/v1/profile'

/** Who has been here for long; their fresh colleagues begin with nothing. */
export const isOldHand = ({ name }: DemoMember): boolean => !name.includes('+') && name !== 'newcomer'

/** What the personal centre shows first: figures, open tasks, the menu, and who may do what for others. */
export const area: Area = (app, { of, rules, sessions }) => {
  rules.set('APP_USER_CENTER_CONFIG', firmMenu)
  const { courses } = of(createCourses)
  const studies = of(createStudyRecords)
  const attempts = of(createAttempts)

  /* Figures */

  app.get(`${own}/grade`, (request): Grade & { totalScore: number } => {
    const member = sessions.memberOf(request)
    const isOld = isOldHand(member)
    const grade = isOld
      ? { gradeName: '勤学达人', gradeScore: 1000 }
      : { gradeName: '勤学新人', gradeScore: 0 }
    return { totalScore: of(createPurses)(member).totalScore, integralGrade: { cover: null, ...grade } }
  })
  app.get<{ Querystring: Partial<Period> }>(
    '/api/v1/course-study/course-study-progress/statistics',
    (request): StudyStatistics => {
      const member = sessions.memberOf(request)
      const { startTime = '', endTime = '9' } = request.query
      const isWithin = (time: number): boolean => {
        const date = new Date(time).toISOString().slice(0, 10)
        return date >= startTime && date <= endTime
      }
      const isOld = isOldHand(member)
      const studied = [
        ...studies.logs
          .filter(({ memberId }) => memberId === member.id)
          .map(({ startedAt, seconds }) => ({ at: startedAt, pc: 0, app: seconds })),
        ...(isOld
          ? [
              { at: Date.now(), pc: 52_200, app: 97_380 },
              { at: Date.now() - 365 * day, pc: 10_800, app: 23_280 },
            ]
          : []),
      ].filter(({ at }) => isWithin(at))
      const sumOf = (where: 'pc' | 'app'): number => studied.reduce((sum, { [where]: time }) => sum + time, 0)
      return {
        studyTime: [sumOf('pc'), sumOf('app'), 0],
        integral: { study: isOld ? 1060 : 0, exam: isOld ? 180 : 0, community: isOld ? 46 : 0 },
      }
    },
  )
  app.get('/api/v1/custom/courseHour-credit/course-hour-and-credit', (request) =>
    isOldHand(sessions.memberOf(request)) ? { courseHour: 36, credit: 12.5 } : { courseHour: 0, credit: 0 },
  )

  /* Tasks: a course and an exam leave the list once they are done. */

  app.get<Paged>(`${own}/task`, (request) => {
    const member = sessions.memberOf(request)
    const course = courses.find(({ id }) => id === 'fire-safety')!
    const exam = attempts.findExam('exam-safety')
    const isHandedIn = attempts.of(member, exam).some(({ submitTime }) => submitTime)
    const task = (businessType: number, businessId: string, name: string): OpenTask => ({
      id: `task-${businessId}`,
      businessType,
      businessId,
      name,
      memberId: member.id,
    })
    const tasks = [
      ...(studies.courseStatusOf(member.id, course) === 2 ? [] : [task(1, course.id, course.name)]),
      ...(isHandedIn ? [] : [task(3, exam.id, exam.name)]),
      task(2, 'subject-newcomer', '新员工入职第一周：从认识同事到独立接待顾客'),
      // Given to somebody else in the same team.
      { ...task(5, 'class-first-aid', '急救员实操班'), memberId: 'member-newcomer' },
    ]
    return pageOf(tasks, request.query)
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
  app.get<ById>('/api/v1/dashboard/dashboard/:id', (request) =>
    sessions.memberOf(request).roles.includes('supervisor')
      ? [{ id: 'board-stores', name: '门店学习数据' }]
      : [],
  )
}
