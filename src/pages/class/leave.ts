import { getSignListFn, postAskLeaves, type SignSession } from '@/api/class/attendance'
import { isRefusal } from '@/commons/failure'
import { dateTime } from '@/commons/time'

/** What somebody asks leave from. Times are milliseconds. */
export type Absence = { classId: string; start: number; end: number }

const absent = 3
const refused = 3

/** Neither what the learner has been to, nor what they have asked leave from already. */
export function canBeExcused({ classSignDetail: record }: Pick<SignSession, 'classSignDetail'>): boolean {
  if (!record || record.leaveStatus === refused) return true
  return !record.leaveStatus && !record.signTime && (!record.status || record.status === absent)
}

/** All sessions that begin in that time. */
export async function fetchSessions({ classId, start, end }: Absence): Promise<SignSession[]> {
  const period = { startTime: dateTime(start), endTime: dateTime(end) }
  const sessions: SignSession[] = []
  for (let page = 1; ; page += 1) {
    const answer = await getSignListFn({ classId, page, pageSize: 20, status: 99, ...period })
    sessions.push(...answer.items)
    if (!answer.items.length || sessions.length >= answer.recordCount) return sessions
  }
}

/** Gives a function that asks for leave. After a lost answer it looks first whether the platform has the request. */
export function leaveSender(): (absence: Absence, signIds: string[], reason: string) => Promise<void> {
  let isInDoubt = false
  return async (absence, signIds, reason) => {
    const hasArrived = async (): Promise<boolean> => {
      const sessions = await fetchSessions(absence)
      const isAsked = ({ id, classSignDetail: record }: SignSession): boolean =>
        signIds.includes(id) && [1, 2].includes(record?.leaveStatus ?? 0)
      return sessions.filter(isAsked).length === signIds.length
    }
    if (isInDoubt && (await hasArrived())) return
    try {
      await postAskLeaves(absence.classId, signIds, reason)
    } catch (failure) {
      isInDoubt = !isRefusal(failure)
      if (!(await hasArrived().catch(() => false))) throw failure
    }
  }
}
