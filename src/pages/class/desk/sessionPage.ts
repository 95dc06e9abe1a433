import {
  getProfileSignCount,
  getProfileSignList,
  type AttendanceSession,
  type SessionCounts,
} from '@/api/class/sessions'
import { getDayName } from '@/commons/time'
import type { Page } from '@/commons/lists/usePagedList'
import { untilToday } from '../untilToday'
import { notBegun, open } from './sessionStage'

export type CountedSession = AttendanceSession & { counts: SessionCounts }

export async function sessionPage(
  classId: string,
  page: number,
  pageSize: number,
): Promise<Page<CountedSession>> {
  const fetchPage = (page: number): Promise<Page<AttendanceSession>> =>
    getProfileSignList(classId, page, pageSize)
  const { items, ...rest } = await (page === 1 ? untilToday(fetchPage) : fetchPage(page))
  if (!items.length) return { ...rest, items: [] }
  const counts = await getProfileSignCount(
    classId,
    items.map(({ id }) => id),
  )
  return { ...rest, items: items.map((session) => ({ ...session, counts: counts.get(session.id)! })) }
}

/** Where somebody at the door wants to look: at what is open, what comes next today, or the first of today. */
export function sessionOfToday(sessions: AttendanceSession[]): AttendanceSession | undefined {
  const today = sessions.filter(({ startTime }) => getDayName(startTime, true) === 0)
  // What began before midnight may still be open.
  const openNow = [...today, ...sessions].find(({ status }) => status === open)
  return openNow ?? today.find(({ status }) => status === notBegun) ?? today[0]
}
