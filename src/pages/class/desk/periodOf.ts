import { date, dateMinute2, hourMinute } from '@/commons/time'
import { deskStrings } from '../i18n/deskStrings'

/** From when to when; the day is named once where both lie on it. */
export function periodOf(start?: number, end?: number): string {
  const isOneDay = date(start) === date(end)
  return `${dateMinute2(start)} ${deskStrings.attendance.to} ${isOneDay ? hourMinute(end) : dateMinute2(end)}`
}
