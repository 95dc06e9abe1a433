/*
 * Serves the activity page: exams, surveys, classes, live broadcasts and outside activities, each
 * in lists by phase. The records come from the stores of the other areas; listedOf cuts them down
 * to rows, phaseOf sorts the rows by the clock, and one loop registers the same set of routes for
 * each kind. Further routes cover the classes of a learning path, the evaluations inside a class,
 * and signing up for outside activities. Lists are built anew for each request, so a row moves
 * from one phase to the next as time passes.
 */
import type { Summary } from '@/api/summaries'
import type {
  ActivityBanner,
  ActivityKind,
  ActivityPhase,
  ActivityRecord,
  Assessment,
  ClassOfPath,
  ClassRow,
  ExamRow,
  LiveRow,
  OutsideActivity,
  SurveyRow,
} from '@/api/activity'
import type { FastifyRequest } from 'fastify'
import type { Area } from '../index.ts'
import { itemsOf, only, pageOf, someOf, type ById, type ByIds, type Paged } from '../lists.ts'
import { perMember } from '../perMember.ts'
import { day, hour } from '../time.ts'
import { createClasses } from './class/classes.ts'
import { createClassrooms } from './class/classrooms.ts'
import { createExams } from './exam/exams.ts'
import { createLiveRooms } from './live/rooms.ts'
import { createDeeds, isDone, type DeedBook } from './record/deeds.ts'
import { createSurveys } from './survey/surveys.ts'

const root = '/api/v1/training'

/**
 * Narrows endTime to a number that must be there, because createVisits decides by it whether an
 * activity is over.
 */
export type DemoActivity = Summary & ActivityRecord & { endTime: number }

/** Outside activities: what takes place on other sites. */
export function createOutsideActivities(): DemoActivity[] {
  // Times are set relative to the start, so the fair is always found running and the museum day
  // still to come when the data is fresh.
  const now = Date.now()
  const url = '{origin}/app/pages/industry-fair?visitor={token}'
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

/** Who has signed up for an outside activity; the platform counts it as done once it is over. */
export function createVisits(): DeedBook<DemoActivity> {
  // For each member, the time of signing up by activity id.
  const signUpsOf = perMember(() => new Map<string, number>())
  return {
    // Nothing is stored as done; the state follows from the clock. Who signs up for the fair has
    // status 1 for its remaining five days, then 2, with the end of the fair as finishedAt and not
    // the time of the sign-up.
    deedOf: (member, { id, endTime }) => {
      const at = signUpsOf(member).get(id)
      if (!at) return { finishStatus: 0 }
      const isOver = endTime < Date.now()
      return {
        finishStatus: isOver ? 2 : 1,
        begunAt: at,
        lastAt: at,
        finishedAt: isOver ? endTime : undefined,
      }
    },
    // Despite its name it records a sign-up; deedOf works out the rest. Signing up again replaces
    // the time, and void drops the Map that set returns.
    finish: (member, { id }, at) => void signUpsOf(member).set(id, at),
  }
}

/**
 * Each targetId has to match the id of a record elsewhere, as 'outside-fair' does with the first
 * outside activity above.
 */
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

type Listed = Pick<ActivityRecord, 'startTime' | 'endTime' | 'beginTime'>
type Search = Paged & { Querystring: { searchStatus?: string } }

/** By the platform's clock. */
function phaseOf({ beginTime, startTime = beginTime, endTime }: Listed): ActivityPhase {
  // Outside activities carry beginTime where other rows carry startTime, so the default above lets
  // one stand in for the other. A row without a start is never 'soon', and one without an end
  // never reaches 'review'.
  if (startTime && startTime > Date.now()) return 'soon'
  return endTime && endTime < Date.now() ? 'review' : 'processing'
}

export const area: Area = (app, { of, sessions }) => {
  const outside = of(createOutsideActivities)
  const rooms = of(createClassrooms)
  const deeds = of(createDeeds)
  const surveys = of(createSurveys)
  const classes = of(createClasses)
  /** To come, open, over: one that was withdrawn is none of them. */
  const listedStates = [2, 3, 4]

  /** What of each kind the learner may see now. */
  const listedOf: Record<ActivityKind, () => ActivityRecord[]> = {
    // The row leaves out the status, as only running through the filter depends on it, and
    // joinPersonTime is sent under the name joinNumber.
    exam: () =>
      of(createExams)
        .filter(({ status, sourceType }) => status === 3 && sourceType === 1)
        .map(({ joinPersonTime, ...exam }): ExamRow => ({
          ...only(exam, 'id', 'name', 'credit', 'startTime', 'endTime'),
          joinNumber: joinPersonTime,
        })),
    research: () =>
      surveys
        .filter(({ status, isForOthers, isPart }) => listedStates.includes(status) && !isForOthers && !isPart)
        .map((survey): SurveyRow => ({
          ...only(survey, 'id', 'name', 'status', 'startTime', 'endTime'),
          joinNumber: survey.viewNumber,
        })),
    // Unlike exams and surveys, classes are not filtered by status. The organization is reduced to
    // its name.
    class: () =>
      classes.map((info): ClassRow => ({
        ...only(info, 'id', 'className', 'status', 'coverPath', 'startTime', 'endTime', 'trainType'),
        organization: only(info.organization, 'name'),
      })),
    outsideActivity: () => outside.map((one) => only(one, 'id', 'name', 'url', 'beginTime', 'endTime')),
    // A broadcast with a recording to review is reported as status 4, whatever its own status
    // says.
    live: () =>
      of(createLiveRooms)
        .listed()
        .map((broadcast): LiveRow & Listed => ({
          ...only(broadcast, 'id', 'subject', 'courseNumber', 'coverPath', 'startTime', 'endTime'),
          estimateDuration: broadcast.estimateDuration,
          status: broadcast.hasReview ? 4 : broadcast.status,
        })),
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
    // The order is part of the protocol: searchStatus 1, 2 and 3 pick processing, soon and review
    // by position. Reordering would change what the client's filter returns.
    const phases = ['processing', 'soon', 'review'] as const
    // Without a phase every listed row is returned. listedOf is called inside, so changes in the
    // stores show in the next request.
    const find = (phase?: ActivityPhase): ActivityRecord[] =>
      listedOf[kind]().filter((listed) => !phase || phaseOf(listed) === phase)
    for (const phase of phases) {
      app.get<Paged>(`${service}/${phase}-activity-list`, (request) => {
        sessions.memberOf(request)
        return itemsOf(find(phase), request.query)
      })
    }
    app.get<Search>(`${service}/activity-list`, (request) => {
      sessions.memberOf(request)
      // A missing searchStatus becomes NaN, and 0 becomes -1. Neither is an index of the array, so
      // phase is undefined and the list stays unfiltered.
      const found = find(phases[Number(request.query.searchStatus) - 1])
      // Live broadcasts are answered through pageOf and the other kinds through itemsOf, so the
      // two answers must not be merged.
      return kind === 'live' ? pageOf(found, request.query) : itemsOf(found, request.query)
    })
  }
  app.get('/api/v1/exam/activity/recommends-activity-list', () => banners)

  /* Classes of a learning path, and the evaluations of a class */

  type OfPath = Paged & { Querystring: { ftwofId?: string } }
  // Splits the classes with the requested id into those the member has joined, meaning student
  // status 2, and the rest. A joined class is listed in any state, one not joined only with class
  // status 3. So a class with status 4 appears in attend-list for its students but never in
  // relation-list.
  const ofPath = (request: FastifyRequest<OfPath>, isJoined: boolean): ClassOfPath[] => {
    const member = sessions.memberOf(request)
    return rooms
      .all(member)
      .filter(({ info }) => info.id === request.query.ftwofId)
      .filter((room) => isJoined === (rooms.studentOf(room, member)?.status === 2))
      .filter(({ info }) => isJoined || info.status === 3)
      .map((room) => ({
        classInfo: {
          ...only(room.info, 'id', 'className', 'status', 'startTime'),
          bannerPath: room.info.coverPath,
          finishStatus: rooms.attendedAt(room, member) ? 1 : 0,
        },
        classActivity: { startTime: room.activities[0]?.startTime },
      }))
  }
  app.get<OfPath>(`${root}/student/class-info/attend-list`, (request) =>
    itemsOf(ofPath(request, true), request.query),
  )
  app.get<OfPath>(`${root}/student/class-info/relation-list`, (request) =>
    itemsOf(ofPath(request, false), request.query),
  )
  app.get<{ Querystring: { classId: string } }>(
    `${root}/student/class-info/get-activity-section-business-list`,
    (request): Assessment[] => {
      const member = sessions.memberOf(request)
      const { info, activities } = rooms.open(member, request.query.classId)
      // Only entries with businessType 2 are evaluations here; the class's other activities are
      // dropped.
      return activities
        .filter(({ businessType }) => businessType === 2)
        .map(({ businessId, businessName, required, startTime, endTime }) => {
          // A finished evaluation is 3 even if its start lies ahead. Otherwise a future start
          // gives 1 and anything else 2, so an unfinished one stays at 2 after its end.
          const isFinished = isDone(deeds.of(member, businessId))
          return {
            businessId,
            businessName,
            ownerId: info.id,
            required: required ? 1 : 0,
            activityStatus: isFinished ? 3 : startTime > Date.now() ? 1 : 2,
            startTime,
            endTime,
            classInfo: { status: info.status, startTime: info.startTime },
            classStudentActivityProgress: { finishStatus: isFinished ? 1 : 0 },
          }
        })
    },
  )

  /* Outside activities */

  app.get<ByIds>(`${root}/external-activity/list`, (request): Summary[] =>
    someOf(outside, request.query.ids).map((one) => only(one, 'id', 'name', 'visits', 'url', 'coverPath')),
  )
  app.get<ById>(`${root}/external-activity/:id`, (request): OutsideActivity => {
    sessions.memberOf(request)
    const { id } = request.params
    // An unknown id is answered with the home address instead of a refusal, so the client always
    // has somewhere to go.
    return { id, url: outside.find((activity) => activity.id === id)?.url ?? '{origin}/#/home' }
  })
  app.post(`${root}/external-activity/visits/:id`, () => ({}))
  app.post<ById>(`${root}/external-activity-progress/student/registering/:id`, (request) => {
    const activity = outside.find(({ id }) => id === request.params.id)
    // An unknown id is passed over and still answered with an empty object.
    if (activity) of(createVisits).finish(sessions.memberOf(request), activity, Date.now())
    return {}
  })
}
