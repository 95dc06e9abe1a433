import {
  getProfileSignCount,
  getProfileSignList,
  type AttendanceSession,
  type SessionCounts,
} from '@/api/class/sessions'
import { getDayName } from '@/commons/time'
import type { Page } from '@/commons/usePagedList'

export type CountedSession = AttendanceSession & { counts: SessionCounts }

/** Sessions come in the order of their time. The first page reaches today, however many lie before. */
export async function sessionPage(
  classId: string,
  page: number,
  pageSize: number,
): Promise<Page<CountedSession>> {
  const { items, recordCount } = await getProfileSignList(classId, page, pageSize)
  const sessions = [...items]
  let last = page
  while (
    page === 1 &&
    sessions.length &&
    sessions.length < recordCount &&
    isOfPast(sessions[sessions.length - 1]!)
  ) {
    const next = await getProfileSignList(classId, (last += 1), pageSize)
    if (!next.items.length) break
    sessions.push(...next.items)
  }
  if (!sessions.length) return { items: [], recordCount }
  const counts = await getProfileSignCount(
    classId,
    sessions.map(({ id }) => id),
  )
  return { items: sessions.map((session) => ({ ...session, counts: counts.get(session.id)! })), recordCount }
}

function isOfPast({ startTime }: AttendanceSession): boolean {
  return getDayName(startTime, true) < 0
}

/** Where somebody at the door wants to look: at what is open today or comes next, else at the first of today. */
export function sessionOfToday(sessions: AttendanceSession[]): AttendanceSession | undefined {
  const today = sessions.filter(({ startTime }) => getDayName(startTime, true) === 0)
  return today.find(({ status }) => status !== 3) ?? today[0]
}
