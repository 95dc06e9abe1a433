import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'

const sign = 'api/v1/training/student/class-sign'

const paths = {
  signIn: (signId: string) => `${sign}/sign-in/${inPath(signId)}`,
  report: `${sign}/report`,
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
