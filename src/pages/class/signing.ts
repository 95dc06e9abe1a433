import type { ReportRecord, SignRecord, SignSession } from '@/api/class/attendance'
import { attendanceOf, attendanceStates, isThere } from '@/api/class/attendanceStates'
import { dateMinute2, hourMinute, isGapDay } from '@/commons/time'
import type { FactStatus } from '@/components/list/factCard'
import { signStrings as texts } from './i18n/signStrings'

/* How a learner stands with the sessions of a class, and what they can still do. Times are milliseconds. */

type Moment = { /** By the platform's clock. */ now: number; isClosed: boolean }

/** A scan takes nothing back that the head teacher has entered, and counts once. */
export function canSignIn(
  {
    startTime,
    endTime,
    classSignDetail: record,
  }: Pick<SignSession, 'startTime' | 'endTime' | 'classSignDetail'>,
  { now, isClosed }: Moment,
): boolean {
  const isDone = !!record && (!!record.signTime || isThere(record))
  return !isClosed && !isDone && startTime <= now && now <= endTime
}

export function canAskLeave({ classSignDetail: record }: Pick<SignSession, 'classSignDetail'>): boolean {
  const { absent } = attendanceStates
  return !record || (!record.leaveStatus && (attendanceOf(record) ?? absent) === absent)
}

export function canArrive(record: ReportRecord, { now, isClosed }: Moment): boolean {
  const [start, end] = arrivalTimes(record)
  return !isClosed && record.classStudent?.isReport !== 2 && start <= now && now <= end
}

/** When people may arrive. Where one of these times is missing, the class itself tells both. */
export function arrivalTimes(record: ReportRecord): [start: number, end: number] {
  const { reportStartTime, reportEndTime, startTime = 0, endTime = 0 } = record
  return reportStartTime && reportEndTime ? [reportStartTime, reportEndTime] : [startTime, endTime]
}

export function signStatusOf(record: SignRecord | null | undefined): FactStatus {
  const { present, late, onLeave } = attendanceStates
  const status = attendanceOf(record ?? {})
  if (status === present) return { text: texts.signinSuc, tone: 'green' }
  if (status === late) return { text: texts.late, tone: 'red' }
  return status === onLeave
    ? { text: texts.onLeave, tone: 'grey' }
    : { text: texts.notSignin, tone: 'orange' }
}

/** From when to when. The days are told only where the end lies on another one. */
export function windowText(start: number, end: number, between = ' ~ '): string {
  return isGapDay(start, end)
    ? `${dateMinute2(start)} ~ ${dateMinute2(end)}`
    : `${hourMinute(start)}${between}${hourMinute(end)}`
}

/** A moment within a window, in the form of that. */
export function timeWithin(moment: number, start: number, end: number): string {
  return isGapDay(start, end) ? dateMinute2(moment) : hourMinute(moment)
}

/** Of one day: what is over, what is open now, and what is still to come. */
export function inDayOrder(sessions: readonly SignSession[], now: number): SignSession[] {
  const stageOf = ({ startTime, endTime }: SignSession): number =>
    endTime < now ? 0 : startTime <= now ? 1 : 2
  return [...sessions].sort(
    (one, other) =>
      stageOf(one) - stageOf(other) || one.startTime - other.startTime || one.endTime - other.endTime,
  )
}
