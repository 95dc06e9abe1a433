/** What stays of a typed score: a number up to `most` with one decimal at most, or nothing. */
export function clearDecimal(text: string, most: number): string {
  if (Number(text) > most) return String(most)
  if (!Number(text) && text !== '0' && text !== '0.') return ''
  // ".5" is what stands there while the 9 of "9.5" is changed: it keeps its point.
  const [whole = '', decimals] = text.replace(/[^\d.]/g, '').split(/\.+/)
  const score = decimals === undefined ? String(Number(whole)) : `${whole}.${decimals.slice(0, 1)}`
  return Number(score) > most ? String(most) : score
}
