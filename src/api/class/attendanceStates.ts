/** How somebody stands in a session. The demo backend reads this table, too. */
export const attendanceStates = { present: 1, late: 2, absent: 3, onLeave: 4 } as const

export type Attendance = (typeof attendanceStates)[keyof typeof attendanceStates]

type Entry = { signTime?: number; status?: Attendance }

/** What the head teacher has entered counts, also after a scan. Undefined: nothing has happened yet. */
export function attendanceOf({ signTime, status }: Entry): Attendance | undefined {
  return status ?? (signTime ? attendanceStates.present : undefined)
}

export function isThere(entry: Entry): boolean {
  const attendance = attendanceOf(entry)
  return attendance === attendanceStates.present || attendance === attendanceStates.late
}

/** What has become of a request for leave. */
export const leaveStates = { waiting: 1, granted: 2, refused: 3 } as const

export type LeaveState = (typeof leaveStates)[keyof typeof leaveStates]
