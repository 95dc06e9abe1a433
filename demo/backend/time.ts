/**
 * In milliseconds. Records are made when the server starts: `Date.now() + 2 * hour` is always two hours ahead of a
 * developer's first look.
 */
export const minute = 60_000
export const hour = 60 * minute
export const day = 24 * hour

/** The company stands in Shanghai: its days begin there. */
const shift = 8 * hour
export const dayStart = (time: number): number => Math.floor((time + shift) / day) * day - shift
/** "2026-12-23". */
export const dayOf = (time: number): string => new Date(time + shift).toISOString().slice(0, 10)

/** Both days of a period count as a whole. One that isn't named is open. */
export const isWithin = (
  { startTime = '', endTime = '9' }: { startTime?: string; endTime?: string },
  time = 0,
): boolean => dayOf(time) >= startTime && dayOf(time) <= endTime

/** "12 月 23 日". */
export function dateOf(time: number): string {
  const [, month, date] = dayOf(time).split('-').map(Number)
  return `${month} 月 ${date} 日`
}

/** A time as people write it, by the clock of the company: "2026-12-23 09:00". */
export function timeOf(text: string): number {
  return Date.parse(`${text.replace(' ', 'T')}+08:00`)
}
