const numbers = new Intl.DateTimeFormat('en', {
  timeZone: import.meta.env.VITE_TIME_ZONE || 'Asia/Shanghai',
  year: 'numeric',
  month: '2-digit',
  day: '2-digit',
})

/** The day as the platform's own papers have it, wherever the phone is: "2024-03-05". Empty for a missing time. */
export function platformDate(time: number | null | undefined): string {
  if (!time) return ''
  const parts = numbers.formatToParts(time)
  return ['year', 'month', 'day'].map((name) => parts.find(({ type }) => type === name)!.value).join('-')
}
