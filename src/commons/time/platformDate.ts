const numbers = new Intl.DateTimeFormat('en', {
  timeZone: import.meta.env.VITE_TIME_ZONE || 'Asia/Shanghai',
  year: 'numeric',
  month: '2-digit',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
})

function read(time: number, names: Intl.DateTimeFormatPartTypes[]): string[] {
  const parts = numbers.formatToParts(time)
  return names.map((name) => parts.find(({ type }) => type === name)!.value)
}

/** The day as the platform's own papers have it, wherever the phone is: "2024-03-05". Empty for a missing time. */
export function platformDate(time: number | null | undefined): string {
  return time ? read(time, ['year', 'month', 'day']).join('-') : ''
}

/** The last minute of that day. */
export function endOfPlatformDay(time: number): number {
  const [hour, minute] = read(time, ['hour', 'minute']).map(Number)
  return time + ((23 - hour!) * 60 + 59 - minute!) * 60_000
}
