import { formatTime, momentOf, twoDigits, type CountdownParts, type Time } from '@/commons/time'

/** Time left until a date, written as `formatTime` does. */
export function countDownDateTime(time: Time, parts?: CountdownParts): string | 0 {
  return formatTime(Number(momentOf(time)) - Date.now(), parts)
}

export const countDownNum: (time: number, parts?: CountdownParts) => string | 0 = countDownDateTime

/** Days, hours, minutes and seconds passed since then. */
export function diffAgoByDate(time: Time): [days: number, hours: number, minutes: number, seconds: number] {
  const seconds = Math.round((Date.now() - Number(momentOf(time))) / 1000)
  return [
    Math.floor(seconds / 86_400),
    Math.floor((seconds % 86_400) / 3600),
    Math.floor((seconds % 3600) / 60),
    seconds % 60,
  ]
}

type Clock = { hour: number; minute: number; second: number }

let clockTimer: ReturnType<typeof setInterval> | undefined

/** Counts up second by second. One clock runs in the whole app: a new one stops the last. */
export function NSTimer(
  tick?: (text: string, clock: Clock) => void,
  { hour = 0, minute = 0, second = 0 }: Partial<Clock> = {},
): { start: () => void; stop: () => void; Reset: () => void } {
  const stop = (): void => clearInterval(clockTimer)
  let seconds = hour * 3600 + minute * 60 + second

  function countOn(): void {
    seconds += 1
    const clock = {
      hour: Math.floor(seconds / 3600),
      minute: Math.floor((seconds % 3600) / 60),
      second: seconds % 60,
    }
    const text = [clock.hour, clock.minute, clock.second].map(twoDigits).join('<small>:</small>')
    tick?.(text, clock)
  }

  stop()
  return {
    start: () => {
      stop()
      clockTimer = setInterval(countOn, 1000)
    },
    stop,
    Reset: stop,
  }
}

/** The moment that many minutes from now, in milliseconds. */
export function diffTime(minutes: number): number {
  return Math.floor(Date.now() / 1000) * 1000 + minutes * 60_000
}

/** The date that many days ago, without leading zeros. */
export function getbeforeDay(days: number): string {
  const day = new Date()
  day.setDate(day.getDate() - days)
  return [day.getFullYear(), day.getMonth() + 1, day.getDate()].join('-')
}

/** Days of a month; January is 1. */
export function getSomeMonthDayCount(year: number, month: number): number {
  return new Date(year, month, 0).getDate()
}

export function getCountDays(): number {
  const today = new Date()
  return getSomeMonthDayCount(today.getFullYear(), today.getMonth() + 1)
}

type CalendarDay = { year: number; month: number; day: number }

export function dateNextMonth(year: number, month: number, day: number): CalendarDay {
  return month === 12 ? { year: year + 1, month: 1, day } : { year, month: month + 1, day }
}
