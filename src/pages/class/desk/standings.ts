import type { Attendance } from '@/api/class/attendance'
import type { SessionCounts } from '@/api/class/sessions'
import { deskStrings } from '../i18n/deskStrings'

export type Tone = 'green' | 'orange' | 'red' | 'grey'

/** How somebody can stand, in a session or on arrival. */
export type Standing = { state: number; text: string; tone: Tone }

export function sessionStandings(): (Standing & { state: Attendance; count: keyof SessionCounts })[] {
  const { sign, late, leave, signNot } = deskStrings.rollCall
  return [
    { state: 1, text: sign, tone: 'green', count: 'signNum' },
    { state: 2, text: late, tone: 'orange', count: 'lateNum' },
    { state: 4, text: leave, tone: 'grey', count: 'leaveNum' },
    { state: 3, text: signNot, tone: 'red', count: 'signNotNum' },
  ]
}

export function arrivalStandings(): Standing[] {
  const { hasReported, notReported } = deskStrings.rollCall
  return [
    { state: 2, text: hasReported, tone: 'green' },
    { state: 1, text: notReported, tone: 'red' },
  ]
}
