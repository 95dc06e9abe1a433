/** How somebody stands in a session. The demo backend reads this table, too. */
export const attendanceStates = { present: 1, late: 2, absent: 3, onLeave: 4 } as const

export type Attendance = (typeof attendanceStates)[keyof typeof attendanceStates]

/** They have signed in, or the head teacher has entered that they are there. */
export function isThere({ signTime, status }: { signTime?: number; status?: Attendance }): boolean {
  return !!signTime || status === attendanceStates.present || status === attendanceStates.late
}

/** What has become of a request for leave. */
export const leaveStates = { waiting: 1, granted: 2, refused: 3 } as const

export type LeaveState = (typeof leaveStates)[keyof typeof leaveStates]
