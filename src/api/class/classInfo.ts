import { promised, request } from '@/commons/request'
import { classPaths as paths } from './paths'

/** 1 draft, 2 being planned, 3 enrolling, 4 about to begin, 5 running, 6 about to close, 7 closed, 8 withdrawn. */
export type ClassStatus = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8
export const closed = 7

/** A class as its own pages know it. Times are milliseconds. */
export type ClassInfo = {
  id: string
  className: string
  coverPath?: string
  status: ClassStatus
  /** 1: it runs by the day, with a timetable and attendance; 2: it has stages only. */
  classType: 1 | 2
  /** How learners pass: 1 somebody decides, 2 stage by stage, 3 over the whole class. */
  assessmentType: 1 | 2 | 3
  /** 1: each stage opens when the one before is passed. */
  chapterSortStudy?: number
  /** 1: learners see who has done most. */
  showRanking?: number
  /** 1: and only the first ten. */
  rankingRule?: number
  /** 4: nobody signs in. */
  signType?: number
  /** Hundredths, both of them. */
  courseHour?: number
  credit?: number
  startTime?: number
  endTime?: number
  trainPlace?: string
  /* HTML */
  trainTarget?: string
  trainContent?: string
  trainObject?: string
  topics?: { topicId: string }[]
  /** 1: whoever enrols says why. */
  isRegisterReason?: number
  /** Enrolment opens and closes. */
  registerTime?: number
  registerEndTime?: number
  /** The platform's clock when it answered. */
  serverTime?: number
}

/** Its id is the one of the address, which holds text: some platforms number their classes. */
export async function classDetailsInitAction(id: string): Promise<ClassInfo> {
  return { ...(await request.record<ClassInfo>(paths.basic(id))), id }
}

/* The way in */

export const enrolled = 2

export type Enrolment = {
  /** 1 waits for a decision, 2 enrolled, 3 refused. */
  status: number
  /** Why it was refused. */
  auditReason?: string
}

/** How somebody stands with a class. */
export type ClassEntry = {
  /** Missing: never enrolled. */
  classStudent?: Enrolment
  registerStartTime?: number
  currentTime: number
}

/** "early": enrolment hasn't opened yet; "open": whoever isn't enrolled may ask to be, or reads what became of it. */
export function standingOf({
  classStudent,
  registerStartTime,
  currentTime,
}: ClassEntry): 'enrolled' | 'early' | 'open' {
  if (classStudent?.status === enrolled) return 'enrolled'
  return registerStartTime && currentTime < registerStartTime ? 'early' : 'open'
}

export function frontCheck(id: string): Promise<ClassEntry> {
  return request.record(paths.frontCheck(id))
}

/** Like `frontCheck`, for people whom a link from another platform has brought. */
export function classInfoOutside(id: string): Promise<ClassEntry> {
  return request.record(paths.classInfoOutside(id))
}

export async function studentPlusCheck(id: string): Promise<Enrolment | undefined> {
  return (await request.get<Pick<ClassEntry, 'classStudent'>>(paths.studentPlusCheck(id)))?.classStudent
}

export async function classSignupGetSignUpInfoAction(id: string): Promise<Enrolment | undefined> {
  return (await request.get<Pick<ClassEntry, 'classStudent'>>(paths.getSignUpInfo(id)))?.classStudent
}

/** 1 waits for a decision, 2 enrolled, 4 the class is full; anything else is a refusal. */
export type EnrolmentAnswer = { status: number }

export function classSignupPostDataAction(enrolment: {
  classId: string
  registerReason: string
  /** Of the member. */
  id: string
}): Promise<EnrolmentAnswer> {
  return promised(request.post(paths.classStudent, enrolment))
}

export function classSignupPostDataActionOutside(classId: string, reason: string): Promise<EnrolmentAnswer> {
  return promised(request.post(paths.classStudentOutside(classId), { reason }))
}

/* Who teaches: the ids of members, always as text, though some platforms number them. */

export async function lecturerIds(id: string): Promise<string[]> {
  return (await request.list(paths.teachList(id))).map(String)
}

export async function headTeacherIds(id: string): Promise<string[]> {
  return (await request.list(paths.isBanzhuren(id))).map(String)
}

export type ClassTeacher = {
  id: string
  member: { fullName: string; phoneNumber?: string; headPortraitPath?: string }
}

export async function getClassTeacher(classId: string): Promise<ClassTeacher[]> {
  return (await request.page<ClassTeacher>(paths.classTeacher, { classId, pageSize: 10, page: 1 })).items
}
