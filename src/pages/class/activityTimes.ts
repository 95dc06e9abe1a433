import { progressOf, type ClassActivity } from '@/api/class/tasks'
import { date, dateMinute, hourMinute } from '@/commons/time'
import { platformDate } from '@/commons/time/platformDate'

/** What ends at midnight ends on the day before. */
export function lastMoment(endTime: number): number {
  return hourMinute(endTime) === '00:00' ? endTime - 1000 : endTime
}

type Period = { startTime?: number; endTime?: number }

/** From when to when by the phone's clock, with the dates where one isn't that of the list. */
export function periodOf({ startTime, endTime }: Period, listed: string): { day: string; time: string }[] {
  const moments = [startTime, endTime && lastMoment(endTime)].filter((moment) => !!moment)
  const isOneDay = moments.every((moment) => date(moment) === listed)
  return moments.map((moment) => ({ day: isOneDay ? '' : date(moment).slice(5), time: hourMinute(moment) }))
}

const aboutOneDay = 23 * 3_600_000

export function lastsAllDay({ startTime = 0, endTime = 0 }: Period): boolean {
  return endTime - startTime > aboutOneDay
}

/** From when to when in one line, with the year: "2024-05-14 09:00 – 11:30". */
export function periodText({ startTime, endTime }: Period): string {
  if (!startTime || !endTime) return ''
  const end = lastMoment(endTime)
  return `${dateMinute(startTime)} – ${date(startTime) === date(end) ? hourMinute(end) : dateMinute(end)}`
}

export type Moment = 'done' | 'now' | 'next' | 'later' | 'over'

/** How each activity of a day stands. Only today tells what comes next. */
export function momentsOf(activities: readonly ClassActivity[], now: number): Moment[] {
  const next = Math.min(...activities.map(({ startTime = 0 }) => (startTime > now ? startTime : Infinity)))
  const isToday = next < Infinity && platformDate(next) === platformDate(now)
  return activities.map((activity) => {
    const { startTime = 0, endTime = Infinity } = activity
    if (progressOf(activity)?.finishStatus) return 'done'
    if (startTime > now) return startTime === next && isToday ? 'next' : 'later'
    return endTime > now ? 'now' : 'over'
  })
}
