/** Hundredths of a point as people read them: 850 as "8.5", 800 as "8". */
export function checkoutScore(score: number | null | undefined): string {
  return String(Number(((score ?? 0) / 100).toFixed(1)))
}
