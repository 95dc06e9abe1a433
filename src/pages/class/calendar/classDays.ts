/* Days are texts, "YYYY-MM-DD", and stay so: whatever the zone of the phone, a lesson stands on its day. */

const dayMilliseconds = 86_400_000

/** 0 is Sunday. */
export function weekdayOf(day: string): number {
  return new Date(timeOf(day)).getUTCDay()
}

/** The whole weeks, from Monday to Sunday, that hold all days from the first to the last. */
export function weeksOf(first: string, last: string): string[][] {
  const monday = timeOf(first) - ((weekdayOf(first) + 6) % 7) * dayMilliseconds
  const count = Math.max(1, Math.ceil((timeOf(last) + dayMilliseconds - monday) / (7 * dayMilliseconds)))
  return Array.from({ length: count }, (_, week) =>
    Array.from({ length: 7 }, (_, day) => dayOf(monday + (week * 7 + day) * dayMilliseconds)),
  )
}

function timeOf(day: string): number {
  return Date.parse(`${day}T00:00:00Z`)
}

function dayOf(time: number): string {
  return new Date(time).toISOString().slice(0, 10)
}
