import type { ExchangeKind, ExchangeRule } from '@/api/points/flow'

/** Points for so many credits or class hours, to a hundredth: half of one goes up. */
export function pointsFor(rate: number, count: number): string {
  // Hundredths first: 0.145 itself is a little less than it reads.
  return (Math.round(Number(`${rate}e2`) * count) / 100).toFixed(2)
}

/** What the screen begins with: credits, where they are offered. Nothing may be open at all. */
export function firstKind(rules: ExchangeRule[]): ExchangeKind | undefined {
  if (rules[0]?.status) return 0
  return rules[1]?.status ? 1 : undefined
}
