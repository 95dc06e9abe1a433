import type { Summary } from '@/api/summaries'
import type {
  ActivityBanner,
  ActivityKind,
  ActivityPhase,
  ActivityRecord,
  Assessment,
  ClassOfPath,
  OutsideActivity,
} from '@/api/activity'
import type { Area } from '../index.ts'
import { pageOf, someOf, type ById, type ByIds, type Paged } from '../lists.ts'
import { day, hour } from '../time.ts'
import { createClasses } from './class/classes.ts'
import { createExams } from './exam/exams.ts'
import { createBroadcasts } from './live/broadcasts.ts'
import { createSurveys } from './survey/surveys.ts'

const root = '/api/v1/training'

/** Outside activities: what takes place on other sites. */
function createOutsideActivities(): (Summary & ActivityRecord)[] {
  const now = Date.now()
  const url = '{origin}/app/pages/industry-fair'
  return [
    {
      id: 'outside-fair',
      name: '秋季行业交流会',
      visits: 41,
      url,
      beginTime: now - 2 * day,
      endTime: now + 5 * day,
    },
    {
      id: 'outside-museum',
      name: '商业博物馆开放日',
      visits: 0,
      url,
      beginTime: now + 15 * day,
      endTime: now + 15 * day + 8 * hour,
    },
  ]
}

const banners: ActivityBanner[] = [
  { id: 'banner-1', type: 2, targetId: 'live-service', name: '门店服务直播：把投诉变成回头客' },
  {
    id: 'banner-2',
    type: 3,
    targetId: 'exam-safety',
    name: '安全知识考试',
    coverId: 'app/covers/fire-safety.svg',
  },
  { id: 'banner-3', type: 1, targetId: 'class-lead', name: '第一次带团队（冬季班）' },
  { id: 'banner-4', type: 6, targetId: 'outside-fair', name: '秋季行业交流会' },
]

type Listed = { startTime?: number; endTime?: number; beginTime?: number }
type Search = Paged & { Querystring: { searchStatus?: string } }

/** By the platform's clock. */
function phaseOf({ beginTime, startTime = beginTime, endTime }: Listed): ActivityPhase {
  if (startTime && startTime > Date.now()) return 'soon'
  return endTime && endTime < Date.now() ? 'review' : 'processing'
}

export const area: Area = (app, { of, sessions }) => {
  const outside = of(createOutsideActivities)
  const broadcasts = of(createBroadcasts)
  const surveys = of(createSurveys)
  const classes = of(createClasses)
  const now = Date.now()
  const surveyTimes: Partial<Record<number, Listed>> = {
    2: { startTime: now + 30 * day, endTime: now + 40 * day },
    3: { startTime: now - 5 * hour, endTime: now + 7 * day },
    4: { startTime: now - 380 * day, endTime: now - 370 * day },
  }

  /** What of each kind the learner may see now. */
  const listedOf: Record<ActivityKind, () => (Listed & { id: string })[]> = {
    exam: () =>
      of(createExams)
        .filter(({ status }) => status === 3)
        .map(({ id, name, joinPersonTime, credit, startTime, endTime }) => ({
          id,
          name,
          joinNumber: joinPersonTime,
          credit,
          startTime,
          endTime,
        })),
    research: () =>
      surveys
        .filter(({ status, isForOthers }) => surveyTimes[status] && !isForOthers)
        .map((survey) => ({ joinNumber: survey.viewNumber, ...surveyTimes[survey.status], ...survey })),
    class: () => classes,
    outsideActivity: () => outside,
    live: () =>
      broadcasts.map((broadcast) => {
        const { startTime = 0, estimateDuration = 0, status = 0 } = broadcast
        const endTime = startTime + estimateDuration * 60_000
        const phase = phaseOf({ startTime, endTime })
        const over = status > 2 ? status : 3
        return { ...broadcast, endTime, status: { soon: 1, processing: 2, review: over }[phase] }
      }),
  }
  const services: Record<ActivityKind, string> = {
    exam: '/api/v1/exam/exam/front',
    research: '/api/v1/exam/research-activity',
    live: '/api/v1/course-study/gensee',
    class: `${root}/student/class-info`,
    outsideActivity: `${root}/external-activity`,
  }

  /* The activity page, and the lists of one kind */

  for (const [kind, service] of Object.entries(services) as [ActivityKind, string][]) {
    const phases = ['processing', 'soon', 'review'] as const
    const find = (phase?: ActivityPhase): Listed[] =>
      listedOf[kind]().filter((listed) => !phase || phaseOf(listed) === phase)
    for (const phase of phases) {
      app.get<Paged>(`${service}/${phase}-activity-list`, (request) => {
        sessions.memberOf(request)
        return pageOf(find(phase), request.query)
      })
    }
    app.get<Search>(`${service}/activity-list`, (request) => {
      sessions.memberOf(request)
      return pageOf(find(phases[Number(request.query.searchStatus) - 1]), request.query)
    })
  }
  app.get('/api/v1/exam/activity/recommends-activity-list', () => banners)

  /* Classes of a learning path, and the evaluations of a class */

  const ofPath = (isJoined: boolean): ClassOfPath[] =>
    classes
      .filter(({ status }) => isJoined === (status !== 3))
      .map((classInfo, index) => ({
        classInfo,
        classActivity: { startTime: (classInfo.startTime ?? 0) + day },
        finishStatus: index % 2,
      }))
  app.get<Paged>(`${root}/student/class-info/attend-list`, (request) => pageOf(ofPath(true), request.query))
  app.get<Paged>(`${root}/student/class-info/relation-list`, (request) =>
    pageOf(ofPath(false), request.query),
  )
  app.get(`${root}/student/class-info/get-activity-section-business-list`, (): Assessment[] => [
    {
      businessId: 'survey-lecturers',
      businessName: '讲师评估',
      ownerId: 'class-lead-activity',
      required: 1,
      activityStatus: 3,
      activityType: 3,
      attributionActivitiesName: '一对一沟通',
      startTime: now - day,
      endTime: now + 6 * day,
      classInfo: { status: 5, startTime: now - 3 * day },
      classStudentActivityProgress: { finishStatus: 0 },
    },
  ])

  /* Outside activities */

  app.get<ByIds>(`${root}/external-activity/list`, (request) => someOf(outside, request.query.ids))
  app.get<ById>(`${root}/external-activity/:id`, (request): OutsideActivity => {
    sessions.memberOf(request)
    return { id: request.params.id, url: '{origin}/#/home' }
  })
  app.post(`${root}/external-activity/visits/:id`, () => ({}))
  app.post(`${root}/external-activity-progress/student/registering/:id`, () => ({}))
}
