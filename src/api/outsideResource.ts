import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'

/** Subjects, outside activities and classes as far as a visitor from another system needs them to get in. */
const paths = {
  subject: (id: string) => `api/v1/course-study/subject/${inPath(id)}`,
  activity: (id: string) => `api/v1/training/external-activity/${inPath(id)}`,
  activityVisit: (id: string) => `api/v1/training/external-activity/visits/${inPath(id)}`,
  activityRegistration: (id: string) =>
    `api/v1/training/external-activity-progress/student/registering/${inPath(id)}`,
  classEntry: (id: string) => `api/v1/training/student/class-info/outside/${inPath(id)}`,
}

export type OutsideSubject = {
  /** 3: it lies on another site. */
  subjectType?: number
  /** 1: to be studied at a computer only. */
  publishClient?: number
  url?: string
}

export function fetchOutsideSubject(id: string): Promise<OutsideSubject> {
  return request.get(paths.subject(id))
}

export type OutsideActivity = { id: string; url: string }

export function fetchOutsideActivity(id: string): Promise<OutsideActivity> {
  return request.get(paths.activity(id))
}

/** Counts the visit and registers the learner. */
export async function registerForActivity(id: string): Promise<void> {
  void request.post(paths.activityVisit(id)).catch(console.warn)
  await request.post(paths.activityRegistration(id))
}

/** How the visitor stands with a class. Times in milliseconds. */
export type ClassEntry = {
  /** Missing: never enrolled. `status` 2: enrolled. */
  classStudent?: { status: number }
  registerStartTime?: number
  currentTime: number
}

export function fetchClassEntry(id: string): Promise<ClassEntry> {
  return request.get(paths.classEntry(id))
}
