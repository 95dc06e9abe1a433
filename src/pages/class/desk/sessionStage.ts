import type { AttendanceSession } from '@/api/class/sessions'

export const notBegun = 1
export const open = 2
export const over = 3

/**
 * By the phone's clock, a session may begin while its page stands open. Only the platform says that it is over: a clock
 * that is set wrong would call a code worthless that still counts.
 */
export function sessionStage(
  { status, startTime }: Pick<AttendanceSession, 'status' | 'startTime'>,
  now: number,
): AttendanceSession['status'] {
  return status === notBegun && now >= startTime ? open : status
}
