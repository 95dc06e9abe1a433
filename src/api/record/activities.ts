import { inPath } from '@/commons/address/inPath'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

/* What the learner has taken part in, and the broadcasts that they hold. Times are milliseconds. */

const root = 'api/v1/profile'

const paths = {
  watched: `${root}/gensee`,
  own: `${root}/genseeRecord`,
  withdraw: (id: string) => `${root}/genseeCancel/${inPath(id)}`,
  publish: (id: string) => `${root}/genseeRelease/${inPath(id)}`,
  exams: `${root}/myExam/list`,
  cancelSignUp: `${root}/myExam/cancelSign`,
  surveys: `${root}/research`,
  classes: `${root}/myClass`,
  outside: `${root}/memberList`,
}

/* Live broadcasts */

/** 0 not published, 1 not begun, 2 on air, 3 over, 4 withdrawn, 5 deleted. */
export type OwnLiveStatus = 0 | 1 | 2 | 3 | 4 | 5

type Live = {
  id: string
  subject: string
  status: OwnLiveStatus
  startTime?: number
  coverPath?: string
}

export type WatchedLive = Live & {
  lecturerNames?: string
  /** Who has watched it. */
  userId: string
}

/** `searchStatus` 1 on air, 2 not begun, 3 over, 4 withdrawn. */
export function getGenseeDetail(
  query: PageQuery & { searchStatus: '' | '1' | '2' | '3' | '4' },
): Promise<Page<WatchedLive>> {
  type Sent = { userId: string; genseeWebCast: Omit<WatchedLive, 'userId'> }
  return request.page(
    paths.watched,
    {
      ...query,
      startTimeOrderBy: 0,
    },
    ({ userId, genseeWebCast }: Sent) => ({ ...genseeWebCast, userId }),
  )
}

export type OwnLive = Live & {
  /** Under which the broadcast is entered, where that is another one. */
  genseeId?: string
  /** 1: made at a desk, where alone it can be changed. */
  createTerminal?: number
  /** 2: it lies on another site. */
  liveType?: number | string
  /** Who has created it. */
  releaseMemberId?: string
  viewPerson?: number
  viewPersonExternal?: number
}

/** What somebody lectures or has created. */
export function getGenseeRecordList(
  query: PageQuery & { lecturerId: string; status: '' | '1' | '2' | '3' | '4' },
): Promise<Page<OwnLive>> {
  const isAll = query.status ? undefined : 0
  return request.page(paths.own, { ...query, isAll }, (live: OwnLive) => ({
    ...live,
    status: Number(live.status) as OwnLiveStatus,
  }))
}

export async function genseeCancel({ id, subject }: OwnLive): Promise<void> {
  await request.put(paths.withdraw(id), { id, subject })
}

export async function genseeRelease({ id, subject }: OwnLive): Promise<void> {
  await request.put(paths.publish(id), { id, subject })
}

/* Exams */

export type MyExam = {
  id: string
  name: string
  /** 1 counts, 2 doesn't; 3 and 4 have rules of their own. */
  type: number
  coverIdPath?: string
  startTime?: number
  endTime?: number
  /** The platform's time. */
  currentTime?: number
  /** Hundredths. */
  credit?: number
  /** Missing: no paper has been put together yet. `totalScore` in hundredths. */
  paperClass?: { totalScore?: number }
  /** Points. */
  passScore?: number
  /** 0: as often as one likes. */
  allowExamTimes?: number
  /** 0: not again once passed. */
  isRepeat?: number
  paperViewRule?: 0 | 1 | 2 | 3
  /** -1: scores stay hidden. */
  showAnswerRule?: number
  examRegist: ExamRegistration
}

export type ExamRegistration = {
  memberId?: string
  /** 1: the sign-up waits for its review. */
  status?: number
  beforeStatus?: number
  /** 0: passed. */
  passStatus?: number
  /** Hundredths; null before the first result. */
  topScore?: number | null
  examTimes?: number
  /** 1: an administrator has reset it. */
  isReset?: number
}

/** `searchStatus` 1 to be sat, 2 not begun, 3 sign-up under review, 4 done, 5 under way. */
export function getDataList(
  query: PageQuery & {
    searchStatus: '' | '1' | '2' | '3' | '4' | '5'
    type: '' | '1' | '2'
    startTimeOrderBy: 0 | 1
  },
): Promise<Page<MyExam>> {
  return request.page(paths.exams, query, (exam: MyExam) => exam, { telling: ['topScore'] })
}

export async function cancelSingUp(examId: string): Promise<void> {
  await request.post(paths.cancelSignUp, { examId })
}

/* Surveys */

export type MySurvey = {
  /** Of the survey. */
  id: string
  name: string
  memberId: string
  /** 1: answered. */
  status?: number
  /** Of the survey: 2 not begun, 3 running. */
  surveyStatus?: number
  startTime?: number
  endTime?: number
}

export function getResearchList(
  query: PageQuery & { status: 'all' | 'wait-join' | 'wait-start' | 'finished'; joinTimeOrderBy: 0 | 1 },
): Promise<Page<MySurvey>> {
  type Questionary = Pick<MySurvey, 'id' | 'name' | 'startTime' | 'endTime'> & { status?: number }
  type Sent = { memberId: string; status?: number; researchQuestionary: Questionary }
  return request.page(
    paths.surveys,
    query,
    ({ memberId, status, researchQuestionary: { status: surveyStatus, ...survey } }: Sent) => ({
      ...survey,
      surveyStatus,
      memberId,
      status,
    }),
  )
}

/* Classes */

export type MyClass = {
  /** Of the class. */
  id: string
  className: string
  startTime?: number
  endTime?: number
  /** 1: held by somebody else, the app doesn't open it. */
  trainType?: number
  organization?: { name?: string }
  /** 2: graduated. */
  graduateStatus?: number
}

export function getMyClass(query: PageQuery): Promise<Page<MyClass>> {
  type Sent = { classId: string; graduateStatus?: number; classInfo: Omit<MyClass, 'id' | 'graduateStatus'> }
  return request.page(paths.classes, query, ({ classId: id, graduateStatus, classInfo }: Sent) => ({
    ...classInfo,
    id,
    graduateStatus,
  }))
}

/* Outside activities */

export type MyOutsideActivity = {
  id: string
  /** Under which the learner is enrolled. */
  targetId: string
  name: string
  coverPath?: string
  /** When it was published. The platform spells it so. */
  releseTime?: number
  url: string
  /** `studyStatus` 2: finished. */
  progress?: { studyStatus?: number }
}

export function getMemberList(query: PageQuery): Promise<Page<MyOutsideActivity>> {
  type Sent = Omit<MyOutsideActivity, 'targetId'> & { courseId: string; targetId?: string }
  return request.page(paths.outside, query, ({ courseId, id, targetId, ...activity }: Sent) => ({
    ...activity,
    id: courseId,
    targetId: targetId ?? id,
  }))
}
