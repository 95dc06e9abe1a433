import { attendanceStates, type Attendance } from '@/api/class/attendanceStates'
import type { SessionCounts } from '@/api/class/sessions'
import { deskStrings } from '../i18n/deskStrings'

export type Tone = 'green' | 'orange' | 'red' | 'grey'

/** How somebody can stand, in a session or on arrival. */
export type Standing = { state: number; text: string; tone: Tone }

type SessionStanding = Standing & { state: Attendance; count: keyof SessionCounts }

/** Each place that shows them has an order of its own. */
export function sessionStandings(order: Attendance[]): SessionStanding[] {
  const { sign, late, leave, signNot } = deskStrings.rollCall
  const standings: Record<Attendance, Omit<SessionStanding, 'state'>> = {
    [attendanceStates.present]: { text: sign, tone: 'green', count: 'signNum' },
    [attendanceStates.late]: { text: late, tone: 'orange', count: 'lateNum' },
    [attendanceStates.absent]: { text: signNot, tone: 'red', count: 'signNotNum' },
    [attendanceStates.onLeave]: { text: leave, tone: 'grey', count: 'leaveNum' },
  }
  return order.map((state) => ({ state, ...standings[state] }))
}

export function arrivalStandings(): Standing[] {
  const { hasReported, notReported } = deskStrings.rollCall
  return [
    { state: 2, text: hasReported, tone: 'green' },
    { state: 1, text: notReported, tone: 'red' },
  ]
}
