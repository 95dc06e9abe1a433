import type { AttendanceSession } from '@/api/class/sessions'

export const notBegun = 1
export const open = 2
export const over = 3

/** By the platform's clock, a session may begin and end while its page stands open. */
export function sessionStage(
  { status, startTime, endTime }: Pick<AttendanceSession, 'status' | 'startTime' | 'endTime'>,
  now: number,
): AttendanceSession['status'] {
  if (now > endTime) return over
  return status === notBegun && now >= startTime ? open : status
}
