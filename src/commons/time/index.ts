import { commonsStrings } from '@/commons/i18n'
import { defineTexts, language } from '@/commons/texts'

const dayTexts = defineTexts({
  zh: {
    near: ['前天', '昨天', '今天', '明天', '后天'],
    ago: (days: number) => `${days}天前`,
    ahead: (days: number) => `${days}天后`,
  },
  en: {
    near: ['2 days ago', 'Yesterday', 'Today', 'Tomorrow', 'In 2 days'],
    ago: (days) => `${days} days ago`,
    ahead: (days) => `In ${days} days`,
  },
})

/** Milliseconds, or a local date text such as "2024-03-05 08:09:10". A missing time is written as an empty text. */
export type Time = number | string | null | undefined

const secondsOfMinute = 60
const secondsOfHour = 3600
const secondsOfDay = 86_400

export const date = (time: Time): string => write(time, 'YYYY-MM-DD')
export const dateTime = (time: Time): string => write(time, 'YYYY-MM-DD hh:mm:ss')
export const hourMinute = (time: Time): string => write(time, 'hh:mm')
export const dateMinute2 = (time: Time): string => write(time, 'MM-DD hh:mm')

export function dateMinute(time: Time, isDotted = false): string {
  return write(time, isDotted ? 'YYYY.MM.DD hh:mm' : 'YYYY-MM-DD hh:mm')
}

export function toTimeString(time: Time, precision?: 'minute'): string {
  return write(time, precision === 'minute' ? 'hh:mm' : 'hh:mm:ss')
}

/** For example "2024年3月5日". */
export function yearMonthDay(time: Time): string {
  const { years, month, daily } = commonsStrings
  return write(time, `YYYY${years}M${month}D${daily}`)
}

/* As people say it, wherever the form is free */

/** A moment: "今天 08:43", "12月21日 08:43". */
export function momentText(time: Time): string {
  const moment = momentOf(time)
  return moment ? `${dayText(moment)} ${hourMinute(time)}` : ''
}

/** A length in seconds: "1小时20分", "20分". */
export const lengthText: (seconds: number) => string = minuteTransformHourNotNumber

/** Without the year, unless the day could be taken for one of another year. */
function dayText(day: Date): string {
  const days = daysFromToday(day)
  if (Math.abs(days) < 2) return dayTexts.near[days + 2]!
  const isClear = Math.abs(days) < 183 || day.getFullYear() === new Date().getFullYear()
  return day.toLocaleDateString(language.value === 'zh' ? 'zh-CN' : 'en', {
    year: isClear ? undefined : 'numeric',
    month: 'short',
    day: 'numeric',
  })
}

/** Date, weekday and clock time. */
export function dateDayMinute(time: Time): string {
  const weekday =
    language.value === 'zh'
      ? momentOf(time)?.toLocaleDateString('zh-CN', { weekday: 'short' })
      : momentOf(time)?.toLocaleDateString('en', { weekday: 'long' })
  return weekday ? `${date(time)} ${weekday} ${hourMinute(time)}` : ''
}

/** The more recent, the shorter: today and yesterday by their names, this year without the year. */
export function dataTransformToChinese(time: Time): string {
  const moment = momentOf(time)
  if (!moment) return ''
  const now = new Date()
  const [yesterday, today] = commonsStrings.timeItems
  if (moment.getFullYear() !== now.getFullYear()) return dateTime(time)
  if (daysFromToday(moment) === 0) return today + toTimeString(time)
  if (daysFromToday(moment) === -1) return yesterday + toTimeString(time)
  return moment.getMonth() > now.getMonth() ? '' : write(time, 'MM-DD hh:mm:ss')
}

/** Like `dataTransformToChinese`, to the minute; "yesterday" ends with the month. */
export function dateMinuteTrend(time: Time): string {
  const moment = momentOf(time)
  if (!moment) return ''
  const now = new Date()
  const [yesterday, today] = commonsStrings.timeItems
  const isThisMonth = moment.getMonth() === now.getMonth()
  if (daysFromToday(moment) === 0) return today + hourMinute(time)
  if (daysFromToday(moment) === -1 && isThisMonth) return yesterday + hourMinute(time)
  return write(time, moment.getFullYear() === now.getFullYear() ? 'M-D hh:mm' : 'YYYY-MM-DD hh:mm')
}

/** The day's name seen from today, or with `asNumber` the days until then: 1 is tomorrow, -1 yesterday. */
export function getDayName(time: number): string
export function getDayName(time: number, asNumber: true): number
export function getDayName(time: number, asNumber = false): string | number {
  const days = daysFromToday(new Date(time))
  if (asNumber) return days
  return dayTexts.near[days + 2] ?? (days < 0 ? dayTexts.ago(-days) : dayTexts.ahead(days))
}

/** The day of the first time lies before that of the second. */
export function isGapDay(first: number | undefined, second: number | undefined): boolean {
  return !!first && !!second && midnight(new Date(first)) < midnight(new Date(second))
}

export type CountdownParts = (days: string, hours: string, minutes: string, seconds: string) => void

/** A duration as "05:03:09", or "01天01:01:01" from one day on. A time already passed gives 0. */
export function formatTime(milliseconds: number, parts?: CountdownParts): string | 0 {
  if (!(milliseconds >= 0)) return 0
  const total = Math.floor(milliseconds / 1000)
  const days = twoDigits(total / secondsOfDay)
  const hours = twoDigits((total % secondsOfDay) / secondsOfHour)
  const minutes = twoDigits((total % secondsOfHour) / secondsOfMinute)
  const seconds = twoDigits(total % secondsOfMinute)
  parts?.(days, hours, minutes, seconds)
  return `${total >= secondsOfDay ? days + commonsStrings.day : ''}${hours}:${minutes}:${seconds}`
}

/** Days, hours and minutes left until then; a minute that has begun counts whole. Negative for a past time. */
export function diffBeforeByDate(time: Time): [days: number, hours: number, minutes: number] {
  const secondsLeft = Math.round((Number(momentOf(time)) - Date.now()) / 1000)
  const minutes = Math.ceil(secondsLeft / secondsOfMinute)
  return [Math.floor(minutes / 1440), Math.floor((minutes % 1440) / 60), minutes % 60]
}

/** Study time, summed up from seconds: "2h30m". */
export function minuteTransformHour(...durations: (number | string)[]): string {
  const total = sumOf(durations)
  if (typeof total === 'string') return total
  const { hours, minutes, isLong } = total
  return isLong ? `${tenThousands(hours)}万时${minutes}m` : `${hours}h${minutes}m`
}

/** Study time, summed up from seconds, in the learner's language; below one hour the minutes alone: "2小时30分", "30分". */
export function minuteTransformHourNotNumber(...durations: (number | string)[]): string {
  const total = sumOf(durations)
  if (typeof total === 'string') return total
  const { hours, minutes, isLong } = total
  const { time } = commonsStrings
  const minuteText = `${minutes}${time.minutes}`
  if (hours === 0) return minuteText
  return isLong && language.value === 'zh'
    ? `${tenThousands(hours)}万时${minuteText}`
    : `${hours}${time.hour}${minuteText}`
}

/** Minutes as "1h30min", without what is 0. */
export function checkMinute(minutes = 0): string {
  const [hours, rest] = [Math.floor(minutes / 60), Math.floor(minutes % 60)]
  return `${hours ? `${hours}h` : ''}${rest ? `${rest}min` : ''}`
}

function write(time: Time, format: string): string {
  const moment = momentOf(time)
  if (!moment) return ''
  const [month, day] = [moment.getMonth() + 1, moment.getDate()]
  const parts: Record<string, string | number> = {
    YYYY: moment.getFullYear(),
    MM: twoDigits(month),
    M: month,
    DD: twoDigits(day),
    D: day,
    hh: twoDigits(moment.getHours()),
    mm: twoDigits(moment.getMinutes()),
    ss: twoDigits(moment.getSeconds()),
  }
  return format.replace(/YYYY|MM?|DD?|hh|mm|ss/g, (part) => String(parts[part]))
}

/** Null for a missing time and for a text that is no date. */
export function momentOf(time: Time): Date | null {
  if (!time) return null
  const isNumber = typeof time === 'number' || /^\d+$/.test(time)
  // iPhones read no date with hyphens and a clock time.
  const moment = new Date(isNumber ? Number(time) : time.replace(/-/g, '/'))
  return Number.isNaN(moment.getTime()) ? null : moment
}

/** 0 is today, 1 tomorrow, -1 yesterday. */
function daysFromToday(moment: Date): number {
  // A day on which the clocks change has 23 or 25 hours.
  return Math.round((midnight(moment) - midnight(new Date())) / (secondsOfDay * 1000))
}

function midnight(moment: Date): number {
  return new Date(moment).setHours(0, 0, 0, 0)
}

/** Whole hours and minutes of all durations, or what is wrong with them. From 10,000 hours on a sum is long. */
function sumOf(durations: (number | string)[]): string | { hours: number; minutes: number; isLong: boolean } {
  let minutes = 0
  let isLong = false
  for (const duration of durations) {
    const seconds = Number(duration)
    if (Number.isNaN(seconds) || seconds < 0) return commonsStrings.ParameterError
    if (seconds === Infinity) return commonsStrings.DigitalSpillover
    minutes += Math.floor(seconds / secondsOfMinute)
    isLong ||= seconds >= 10_000 * secondsOfHour
  }
  return { hours: Math.floor(minutes / 60), minutes: minutes % 60, isLong }
}

/** In units of 10,000, with at most two decimals. */
function tenThousands(hours: number): number {
  return Math.floor(hours / 100) / 100
}

export function twoDigits(value: number): string {
  return String(Math.floor(value)).padStart(2, '0')
}
