import { getSigns, type SignSession } from '@/api/class/attendance'
import { attendanceOf, attendanceStates, leaveStates } from '@/api/class/attendanceStates'
import { dateTime } from '@/commons/time'

/** What somebody asks leave from. Times are milliseconds. */
export type Absence = { classId: string; start: number; end: number }

const { absent } = attendanceStates
const { refused } = leaveStates

/** Neither what the learner has been to, nor what they have asked leave from already. */
export function canBeExcused({ classSignDetail: record }: Pick<SignSession, 'classSignDetail'>): boolean {
  if (!record || record.leaveStatus === refused) return true
  return !record.leaveStatus && (attendanceOf(record) ?? absent) === absent
}

/** Leave from it has been asked for, and not refused. */
export function isAskedFor({ classSignDetail: record }: Pick<SignSession, 'classSignDetail'>): boolean {
  return !!record?.leaveStatus && record.leaveStatus !== refused
}

const day = 86_400_000

/**
 * All sessions that begin in that time. The platform reads the times in a time zone of its own: with a day more on
 * either side, no session is missing.
 */
export async function fetchSessions({ classId, start, end }: Absence): Promise<SignSession[]> {
  const period = { startTime: dateTime(start - day), endTime: dateTime(end + day) }
  const sessions = await getSigns({ classId, pageSize: 20, status: 99, ...period })
  return sessions.filter(({ startTime }) => start <= startTime && startTime <= end)
}
