import type { ClassActivity } from '@/api/class/tasks'
import { date, dateMinute2, hourMinute } from '@/commons/time'
import { progressOf } from '@/store/class/openTask'

/** What ends at midnight ends on the day before. */
export function lastMoment(endTime: number): number {
  return hourMinute(endTime) === '00:00' ? endTime - 1000 : endTime
}

/** From when to when, with the days where there are two. */
export function periodOf({ startTime, endTime }: Pick<ClassActivity, 'startTime' | 'endTime'>): string[] {
  const end = endTime && lastMoment(endTime)
  const write = !startTime || !end || date(startTime) === date(end) ? hourMinute : dateMinute2
  return [write(startTime), write(end)].filter(Boolean)
}

export type Moment = 'done' | 'now' | 'next' | 'later' | 'over'

/** How each activity of a day stands. Only today tells what comes next. */
export function momentsOf(activities: readonly ClassActivity[], now: number): Moment[] {
  const next = Math.min(...activities.map(({ startTime = 0 }) => (startTime > now ? startTime : Infinity)))
  const isToday = date(next) === date(now)
  return activities.map((activity) => {
    const { startTime = 0, endTime = Infinity } = activity
    if (progressOf(activity)?.finishStatus) return 'done'
    if (startTime > now) return startTime === next && isToday ? 'next' : 'later'
    return endTime > now ? 'now' : 'over'
  })
}
