import type { AttendanceSession } from '@/api/class/sessions'

export const notBegun = 1
export const open = 2
export const over = 3

/**
 * A session begins while its page stands open. That it is over, only the platform says: by a clock that is set wrong, a
 * code that still counts would be called worthless.
 */
export function sessionStage(
  { status, startTime }: Pick<AttendanceSession, 'status' | 'startTime'>,
  now: number,
): AttendanceSession['status'] {
  return status === notBegun && now >= startTime ? open : status
}
