/*
 * Checks how times, days and durations are put into words, mostly as tables of an input and its
 * expected text. Whatever depends on today first sets the faked clock. The language is shared
 * state: tests switch it to English midway, and it goes back to Chinese after each one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { language } from '@/commons/texts'
import * as time from './'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  language.value = 'zh'
})

/**
 * A text with a clock time and no zone is read as local time, which is also what the formats
 * write.
 */
const milliseconds = (text: string): number => new Date(text).getTime()

// The texts are made while the table is built, before any `beforeEach` runs, so none of these rows
// may depend on the faked clock. 0 counts as a missing time, not as 1970.
it.each([
  { written: time.dateTime('2024-03-05 08:09:10'), as: '2024-03-05 08:09:10' },
  { written: time.dateTime(milliseconds('2024-03-05T08:09:10')), as: '2024-03-05 08:09:10' },
  { written: time.dateMinute('2024-03-05 08:09', true), as: '2024.03.05 08:09' },
  { written: time.dateMinute2('2024-03-05 08:09'), as: '03-05 08:09' },
  { written: time.yearMonthDay('2024-03-05'), as: '2024年3月5日' },
  { written: time.dateDayMinute(milliseconds('2024-03-05T08:09')), as: '2024-03-05 周二 08:09' },
  { written: time.dateTime(0), as: '' },
  { written: time.dateTime('soon'), as: '' },
])('writes $as', ({ written, as }) => {
  expect(written).toBe(as)
})

// 29 February is yesterday here, but `dateMinuteTrend` gives up that word once the month has
// changed, while `dataTransformToChinese` keeps it. A date of another year is written whole.
it.each([
  { of: '2024-02-29 22:10:05', trend: '2-29 22:10', chinese: '昨日 22:10:05' },
  { of: '2024-02-28 22:10:05', trend: '2-28 22:10', chinese: '02-28 22:10:05' },
  { of: '2024-03-01 08:00:00', trend: '今日 08:00', chinese: '今日 08:00:00' },
  { of: '2023-12-31 08:00:00', trend: '2023-12-31 08:00', chinese: '2023-12-31 08:00:00' },
  { of: '2024-03-02 08:00:00', trend: '3-2 08:00', chinese: '03-02 08:00:00' },
])('on 1 March 2024, $of reads "$trend" and "$chinese"', ({ of, trend, chinese }) => {
  vi.setSystemTime(new Date('2024-03-01T12:00:00'))
  expect(time.dateMinuteTrend(of)).toBe(trend)
  expect(time.dataTransformToChinese(of)).toBe(chinese)
})

// Days are counted from midnight to midnight, not in steps of 24 hours: 23:59 on the 8th is only
// 36 hours back and still gives -2. Beyond two days either way no name is listed, so the number is
// put into the text.
it.each([
  { of: '2024-03-08T23:59', name: '前天', days: -2 },
  { of: '2024-03-09T00:00', name: '昨天', days: -1 },
  { of: '2024-03-10T23:59', name: '今天', days: 0 },
  { of: '2024-03-15T00:00', name: '5天后', days: 5 },
  { of: '2024-03-07T12:00', name: '3天前', days: -3 },
])('on 10 March 2024, $of is $name', ({ of, name, days }) => {
  vi.setSystemTime(new Date('2024-03-10T12:00:00'))
  expect(time.getDayName(milliseconds(of))).toBe(name)
  expect(time.getDayName(milliseconds(of), true)).toBe(days)
})

it('names days in English, too', () => {
  vi.setSystemTime(new Date('2024-03-10T12:00:00'))
  language.value = 'en'
  expect(time.getDayName(milliseconds('2024-03-09T12:00'))).toBe('Yesterday')
  expect(time.getDayName(milliseconds('2024-03-15T12:00'))).toBe('In 5 days')
  language.value = 'zh'
})

// Four days back needs no year. 20 December 2025 lies 369 days back, more than half a year and in
// another year, so the year is written.
it.each([
  { of: '2026-12-24 08:43', chinese: '今天 08:43', english: 'Today 08:43' },
  { of: '2026-12-20 08:43', chinese: '12月20日 08:43', english: 'Dec 20 08:43' },
  { of: '2025-12-20 08:43', chinese: '2025年12月20日 08:43', english: 'Dec 20, 2025 08:43' },
])('on 24 December 2026, people say "$chinese"', ({ of, chinese, english }) => {
  vi.setSystemTime(new Date('2026-12-24T12:00:00'))
  expect(time.momentText(of)).toBe(chinese)
  language.value = 'en'
  expect(time.momentText(of)).toBe(english)
})

// 90,061 seconds are one day, one hour, one minute and one second. Parts of a second are dropped,
// so 59,999 ms stay at 59. A time already passed gives the number 0, not a text.
it.each([
  { duration: -1, text: 0 },
  { duration: 59_999, text: '00:00:59' },
  { duration: 86_400_000 - 1, text: '23:59:59' },
  { duration: 90_061_000, text: '01天01:01:01' },
])('a countdown of $duration ms reads $text', ({ duration, text }) => {
  expect(time.formatTime(duration)).toBe(text)
})

// Minutes are rounded up before they are split: 3570 seconds are 59.5 minutes, so 60, which reads
// as one hour and 0 minutes. 90,061 seconds become 1502 minutes: 1440 for the day, 60 for the hour
// and 2 left.
it.each([
  { secondsLeft: 30, left: [0, 0, 1] },
  { secondsLeft: 3600 - 30, left: [0, 1, 0] },
  { secondsLeft: 86_400 + 3600 + 61, left: [1, 1, 2] },
])('$secondsLeft s before the end, $left are left', ({ secondsLeft, left }) => {
  expect(time.diffBeforeByDate(Date.now() + secondsLeft * 1000)).toEqual(left)
})

// 36,000,000 seconds are 10,000 hours, where Chinese changes to units of 万 and English keeps the
// plain number. One negative or unreadable duration spoils the whole sum.
it.each([
  { seconds: [3700], short: '1h1m', chinese: '1小时1分', english: '1h 1min' },
  { seconds: [1800], short: '0h30m', chinese: '30分', english: '30min' },
  { seconds: [7200, 1800], short: '2h30m', chinese: '2小时30分', english: '2h 30min' },
  { seconds: [36_000_000], short: '1万时0m', chinese: '1万时0分', english: '10000h 0min' },
  { seconds: [60, -5], short: '参数错误', chinese: '参数错误', english: 'Parameter error' },
  { seconds: ['soon'], short: '参数错误', chinese: '参数错误', english: 'Parameter error' },
  { seconds: [Infinity], short: '数字溢出', chinese: '数字溢出', english: 'Digital spillover' },
])('$seconds s are $chinese', ({ seconds, short, chinese, english }) => {
  expect(time.minuteTransformHour(...seconds)).toBe(short)
  expect(time.minuteTransformHourNotNumber(...seconds)).toBe(chinese)
  language.value = 'en'
  expect(time.minuteTransformHourNotNumber(...seconds)).toBe(english)
})
