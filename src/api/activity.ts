import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'

const exam = 'api/v1/exam/exam/front'
const research = 'api/v1/exam/research-activity'
const live = 'api/v1/course-study/gensee'
const classes = 'api/v1/training/student/class-info'
const outside = 'api/v1/training/external-activity'

const paths = {
  activity: (id: string) => `${outside}/${inPath(id)}`,
  activityVisit: (id: string) => `${outside}/visits/${inPath(id)}`,
  activityRegistration: (id: string) =>
    `api/v1/training/external-activity-progress/student/registering/${inPath(id)}`,

  recommends: 'api/v1/exam/activity/recommends-activity-list',
  exams: `${exam}/activity-list`,
  surveys: `${research}/activity-list`,
  broadcasts: `${live}/activity-list`,
  classes: `${classes}/activity-list`,
  classesJoined: `${classes}/attend-list`,
  classesOffered: `${classes}/relation-list`,
  assessments: `${classes}/get-activity-section-business-list`,
}

/* Outside activities */

export type OutsideActivity = { id: string; url: string }

export function fetchOutsideActivity(id: string): Promise<OutsideActivity> {
  return request.record(paths.activity(id))
}

/** Counts the visit and registers the learner. */
export async function registerForActivity(id: string): Promise<void> {
  void request.post(paths.activityVisit(id)).catch(console.warn)
  await request.post(paths.activityRegistration(id))
}

/* What is on. Times are milliseconds. */

const services = { live, class: classes, exam, research, outsideActivity: outside }

export type ActivityKind = keyof typeof services
export const activityKinds = Object.keys(services) as ActivityKind[]

/** What runs, what comes, and what was. */
export type ActivityPhase = 'processing' | 'soon' | 'review'

/** An activity as the service of its kind lists it. */
export type ActivityRecord = {
  id: string
  name?: string
  startTime?: number
  endTime?: number
  /** Title of a live broadcast, and how many minutes it may take. */
  subject?: string
  estimateDuration?: number
  className?: string
  /** Of a class; 1: held by somebody else, the app doesn't open it. */
  trainType?: number
  /** Of an outside activity. */
  beginTime?: number
  url?: string
}

export type Activity = Pick<
  ActivityRecord,
  'startTime' | 'endTime' | 'estimateDuration' | 'trainType' | 'url'
> & {
  /** Unique among all kinds, unlike `targetId`. */
  id: string
  targetId: string
  kind: ActivityKind
  name: string
}

export type ActivityQuery = {
  page: number
  pageSize: number
  /** What the firm has set for outside activities. */
  config: { platform?: string }
}

export async function fetchActivities(
  kind: ActivityKind,
  phase: ActivityPhase,
  { config, ...query }: ActivityQuery,
): Promise<Page<Activity>> {
  const path = `${services[kind]}/${phase}-activity-list`
  const isElsewhere = kind === 'outsideActivity' && config.platform === '1'
  return request.page(
    isElsewhere ? path.replace('v1', 'vv1') : path,
    {
      ...query,
      currentTime: kind === 'live' ? undefined : Date.now(),
      clientType: 2,
      'config[platform]': config.platform,
    },
    (record: ActivityRecord) => activityOf(kind, record),
  )
}

function activityOf(kind: ActivityKind, record: ActivityRecord): Activity {
  const { id, name, subject, className, beginTime, startTime, ...rest } = record
  return {
    id: `${kind}-${id}`,
    targetId: id,
    kind,
    name: subject || className || name || '',
    startTime: kind === 'outsideActivity' ? beginTime : startTime,
    endTime: rest.endTime,
    estimateDuration: rest.estimateDuration,
    trainType: rest.trainType,
    url: rest.url,
  }
}

/** 1 class, 2 live broadcast, 3 exam, 4 survey, 5 Mooc, 6 a subject on another site. */
export type BannerType = 1 | 2 | 3 | 4 | 5 | 6

export type ActivityBanner = {
  id: string
  type: BannerType
  /** Of the activity that it leads to. */
  targetId: string
  name: string
  /** Path of its picture. */
  coverId?: string
  url?: string
}

export function fetchActivityBanners(): Promise<ActivityBanner[]> {
  return request.list(paths.recommends, { clientType: 2 })
}

/* Lists of one kind */

export type ListQuery = {
  page: number
  pageSize: number
  /** 0 all, 1 running, 2 about to start, 3 finished. */
  searchStatus: number
}

export type ExamRow = {
  id: string
  name: string
  joinNumber?: number
  /** In hundredths. */
  credit?: number
  startTime?: number
  endTime?: number
}

export function getExamDataListAction(query: ListQuery): Promise<Page<ExamRow>> {
  return request.page(paths.exams, { ...query, clientType: 2 })
}

export type SurveyRow = {
  id: string
  name: string
  /** 2 not begun, 3 running, 4 over. */
  status?: number
  joinNumber?: number
  startTime?: number
  endTime?: number
}

export function getResearchDataListAction(query: ListQuery): Promise<Page<SurveyRow>> {
  return request.page(paths.surveys, query)
}

export type ClassRow = {
  id: string
  className: string
  /** 1 draft, 2 planned, 3 enrolling, 4 to be held, 5 under way, 6 to be closed, 7 closed, 8 withdrawn. */
  status?: number
  coverPath?: string
  organization?: { name?: string }
  startTime?: number
  endTime?: number
  /** 1: held by somebody else, the app doesn't open it. */
  trainType?: number
  /** When the class itself begins: only where a learning path lists it, with the learner's own state in it. */
  classStartTime?: number
  /** 1 finished. */
  finishStatus?: number
}

export function getClassDataListAction(query: ListQuery): Promise<Page<ClassRow>> {
  return request.page(paths.classes, query)
}

/** A class of a learning path, as the platform wraps it. */
export type ClassOfPath = Partial<ClassRow> & {
  classInfo?: Partial<ClassRow> & { id: string; className: string; bannerPath?: string }
  classActivity?: { startTime?: number }
}

/** The classes behind an item of a learning path: those that the learner has joined, or those open to them. */
export async function getCourseClassListAction(
  isJoined: boolean,
  query: { ftwofId: string; page: number; pageSize: number },
): Promise<Page<ClassRow>> {
  const path = isJoined ? paths.classesJoined : paths.classesOffered
  const { items, ...page } = await request.page<ClassOfPath>(path, query)
  return { ...page, items: items.filter(({ classInfo }) => classInfo).map(classOfPath) }
}

function classOfPath({ classInfo, classActivity, ...row }: ClassOfPath): ClassRow {
  return {
    ...row,
    id: classInfo!.id,
    className: classInfo!.className,
    status: classInfo!.status,
    coverPath: row.coverPath ?? classInfo!.bannerPath,
    trainType: row.trainType ?? classInfo!.trainType,
    finishStatus: row.finishStatus ?? classInfo!.finishStatus,
    classStartTime: classInfo!.startTime,
    startTime: classActivity ? classActivity.startTime : row.startTime,
  }
}

export type LiveRow = {
  id: string
  subject: string
  /** 0 unpublished, 1 announced, 2 running, 3 over, 4 with a recording. */
  status?: number
  /** How many courses were made of it. */
  courseNumber?: number
  coverPath?: string
  startTime?: number
  /** Minutes. */
  estimateDuration?: number
}

export function getGenseeLoadTop(query: ListQuery): Promise<Page<LiveRow>> {
  return request.page(paths.broadcasts, query)
}

/** A survey in which a class is evaluated. */
export type Assessment = {
  /** Of the survey. */
  businessId: string
  businessName: string
  /** What is evaluated. */
  ownerId?: string
  /** 1 compulsory, 0 optional. */
  required?: number
  activityStatus?: number
  activityType?: number
  attributionActivitiesName?: string
  startTime?: number
  endTime?: number
  classInfo?: { status?: number; startTime?: number }
  /** `finishStatus` 1: done. */
  classStudentActivityProgress?: { finishStatus?: number }
}

export function getAssessDataListAction(classId: string, memberId: string): Promise<Assessment[]> {
  const query = { classId, memberId, businessType: 2 }
  return request.list(paths.assessments, query)
}
