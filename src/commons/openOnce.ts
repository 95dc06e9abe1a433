import { countTap } from './navigation/wishes'

/** Two taps that come closer than this are one double tap. */
export const doubleTapMilliseconds = 300

let last: { what: string; at: number; end: Promise<unknown> } | undefined

/**
 * For what opens over the whole app, a page of another site or the scanner: a double tap opens it once, and not two on
 * top of each other. Both taps get its end.
 */
export function openOnce<End>(what: string, open: () => Promise<End>): Promise<End> {
  countTap()
  const at = performance.now()
  if (last?.what !== what || at - last.at > doubleTapMilliseconds) last = { what, at, end: open() }
  return last.end as Promise<End>
}
