import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'
import type { Page } from '@/commons/usePagedList'

const sign = 'api/v1/training/student/class-sign'

const paths = {
  signIn: (signId: string) => `${sign}/sign-in/${inPath(signId)}`,
  report: `${sign}/report`,
  ownClasses: 'api/v1/profile/train/trainList',
  classEntry: (id: string) => `api/v1/training/student/class-info/outside/${inPath(id)}`,
}

/** A session of a class whose attendance is taken, as its code tells it. */
export type SignSession = { signId: string; classId: string; timeStamp: string }

/** With an `id`, the learner's attendance has been recorded. */
export type SignDetail = {
  id?: string
  signId?: string
  classSign?: { startTime: number; endTime: number }
}

export async function qrSign(session: SignSession): Promise<SignDetail> {
  return (await request.post<SignDetail | null>(paths.signIn(session.signId), session)) ?? {}
}

/** 1: the learner's arrival at the class has been recorded. */
export function qrReport({ classId }: { classId: string }): Promise<number> {
  return request.post(paths.report, { classId })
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

/* What head teachers run */

/** Times in milliseconds. */
export type ManagedClass = {
  id: string
  className: string
  /** 1 draft, 2 planned, 3 enrolling, 4 to be held, 5 under way, 6 to be closed, 7 closed, 8 withdrawn. */
  status: number
  startTime?: number
  endTime?: number
  organization?: { name?: string }
  implementOrganization?: { name?: string }
  /** Names, with a blank between them. */
  teachers?: string | null
  /** 1: held by somebody else, the app doesn't open it. */
  trainType?: number
  /** 1: its attendance is taken. */
  classType?: number
  bannerPath?: string
}

export async function getProfileTrainList(query: {
  page: number
  pageSize: number
}): Promise<Page<ManagedClass>> {
  const answer = await request.get<Partial<Page<ManagedClass>> | null>(paths.ownClasses, {
    ...query,
    isFilter: 1,
  })
  return { items: answer?.items ?? [], recordCount: answer?.recordCount ?? 0 }
}
