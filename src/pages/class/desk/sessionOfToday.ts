import type { AttendanceSession } from '@/api/class/sessions'
import { getDayName } from '@/commons/time'
import { notBegun, open } from './sessionStage'

/** Where somebody at the door wants to look: at what is open, what comes next today, or the first of today. */
export function sessionOfToday(sessions: AttendanceSession[]): AttendanceSession | undefined {
  const today = sessions.filter(({ startTime }) => getDayName(startTime, true) === 0)
  // What began before midnight may still be open.
  const openNow = [...today, ...sessions].find(({ status }) => status === open)
  return openNow ?? today.find(({ status }) => status === notBegun) ?? today[0]
}
