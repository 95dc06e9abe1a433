import { request } from '@/commons/request'
import { getUserWorkFlowCount } from './approvals'
import type { Advert } from '@/api/home'
import { getSubordinateList } from './subordinates'
import { withOwnChanges } from '../person'

/**
 * The personal centre: who the learner is, this year's figures, and what they may do for others. What the platform
 * keeps for it alone lies under `api/v1/profile/<group>/<key>`.
 */

const own = 'api/v1/profile'

const paths = {
  member: 'api/v1/human/member/center',
  grade: `${own}/grade`,
  tasks: `${own}/task`,
  yearOfStudy: 'api/v1/course-study/course-study-progress/statistics',
  yearOfClasses: 'api/v1/custom/courseHour-credit/course-hour-and-credit',
  showsLightLearning: 'api/v1/system/grant/check-display-myplw',
  isHeadTeacher: `${own}/train/isTeacher`,
  expert: `${own}/expert/isExpert`,
}

/** The member as the personal centre shows them. */
export type MemberRecord = {
  id: string
  fullName: string
  memberDetail?: {
    headPortraitPath?: string
    /** What the member declares to study for. */
    summary?: string
  }
}

export function getMemberInfo(): Promise<MemberRecord> {
  return withOwnChanges(request.record<MemberRecord>(paths.member))
}

/** What the learner's points have brought them. */
export type Grade = {
  integralGrade?: {
    /** Path of the medal's picture. Null stands for the plain medal, an empty text for the one of the grade's name. */
    cover?: string | null
    gradeName?: string
    gradeScore?: number
  } | null
}

export async function getMemberGrade(): Promise<Grade> {
  return (await request.get<Grade>(paths.grade, undefined, { telling: ['cover'] })) ?? {}
}

/** Something that the learner shall do. */
export type OpenTask = {
  id?: string
  name: string
  /** 1 course, 2 subject, 3 and 7 exam, 4 survey, 5 class, 6 live broadcast. */
  businessType: number
  businessId: string
  /** Whose task it is. */
  memberId?: string
  url?: string
}

export async function getOpenTasks(pageSize: number): Promise<OpenTask[]> {
  const query = { pageSize, page: 1, status: 1, filterAuthExam: 1 }
  return (await request.page<OpenTask>(paths.tasks, query)).items
}

/* The menu, which the firm puts together. */

/** A firm without English names has one list only. */
export type MenuRule = { cn?: MenuGroup[]; en?: MenuGroup[] }

export type MenuGroup = {
  /** 0: whether open tasks are shown, and under which title. 5: adverts. */
  id: number | string
  name: string
  sort?: number | string
  isShow?: boolean
  /** "profileMyRole": what only some learners may do. */
  key?: string
  childs?: MenuEntry[]
}

/** An entry, or an advert with what it links to. */
export type MenuEntry = {
  /** The group's id, "-" and a number; "10" for the study time. */
  id: string
  name: string
  /** An in-app path. */
  url?: string
  sort?: number | string
  isShow?: boolean
  /** The role that it is for. */
  key?: string
  /** Adverts: 1 is shown. */
  status?: number | string
  img?: string
} & Partial<Omit<Advert, 'id' | 'url'>>

/* This year's figures */

/** Days such as "2026-01-01". */
export type Period = { startTime: string; endTime: string }

export function wholeYear(year: number): Period {
  return { startTime: `${year}-01-01`, endTime: `${year}-12-31` }
}

export type StudyStatistics = {
  /** Seconds, by where the learner studied. */
  studyTime: (number | null)[]
  /** Points, by what they were given for. */
  integral: Record<string, number | null>
}

export async function studyTimeAndIntegral(period: Period): Promise<StudyStatistics> {
  const answer = await request.get<Partial<StudyStatistics>>(paths.yearOfStudy, period)
  return { studyTime: answer?.studyTime ?? [], integral: answer?.integral ?? {} }
}

export async function hourAndCredit(period: Period): Promise<{ courseHour: number; credit: number }> {
  const answer = await request.get<{ courseHour?: number; credit?: number }>(paths.yearOfClasses, period)
  // Decimals may come as text.
  return { courseHour: Number(answer?.courseHour ?? 0), credit: Number(answer?.credit ?? 0) }
}

/* What the member may do for others. Whoever wants to know reads the store `profile`, which asks once a session. */

/** The member looks after classes. */
export async function isTeacher(): Promise<boolean> {
  return !!(await request.get<boolean>(paths.isHeadTeacher))
}

/** The community knows the member as an expert. */
export async function isExpertFn(): Promise<boolean> {
  const expert = await request.get<{ id?: string; auditStatus?: number }>(paths.expert)
  return !!expert?.id && Number(expert.auditStatus) === 1
}

/** Others report to the member. */
export async function leadsPeople(): Promise<boolean> {
  return (await getSubordinateList({ page: 1, pageSize: 1 })).items.length > 0
}

/**
 * An approver has decided on requests, made one, or has one waiting. Without any counts, the member passes for one,
 * too.
 */
export async function isApprover(memberId: string): Promise<boolean> {
  const counts = await getUserWorkFlowCount(memberId)
  return !counts || Object.values(counts).some((count) => Number(count) > 0)
}

/** The firm lets this learner use the light-learning product. */
export async function isShowPellowTab(): Promise<boolean> {
  return !!(await request.get<boolean>(paths.showsLightLearning))
}
