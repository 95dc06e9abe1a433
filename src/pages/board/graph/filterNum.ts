/** Hours and credits in little room: "1.23k" from four digits on, "1.23w" from five. */
export function filterNum(value: number | undefined): string {
  if (!value) return '-'
  const digits = String(Math.trunc(value)).length
  if (digits < 4) return String(value)
  const [unit, sign] = digits === 4 ? [1000, 'k'] : [10_000, 'w']
  return `${Math.trunc((value / unit) * 100) / 100}${sign}`
}
