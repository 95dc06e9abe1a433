/** What stays of a typed score: a number up to `most` with one decimal at most, or nothing. */
export function clearDecimal(typed: string, most: number): string {
  // Chinese keyboards have no other point.
  const text = typed.replace(/[。．，,]/g, '.')
  if (Number(text) > most) return String(most)
  if (!Number(text) && text !== '0' && text !== '0.') return ''
  const [whole = '', decimals] = text
    .replace(/[^\d.]/g, '')
    .replace(/^\.+/, '')
    .split(/\.+/)
  const score = decimals === undefined ? String(Number(whole)) : `${whole}.${decimals.slice(0, 1)}`
  return Number(score) > most ? String(most) : score
}
