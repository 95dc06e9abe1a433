import { ownId } from './root'

/**
 * What the way to a screen has to read first, so that whoever can't have it stays where they are. The screen isn't made
 * to wait for the same answer again:
 *
 *     const lotteries = readAhead(fetchLottery)
 *     await lotteries.ahead(id)      // the way there
 *     useLoaded(id, lotteries.take)  // the screen, which links open, too
 */
export function readAhead<Wanted, Answer>(
  read: (wanted: Wanted) => Promise<Answer>,
): {
  ahead: (wanted: Wanted) => Promise<void>
  /** What was read ahead, once; everything else is read now. */
  take: (wanted: Wanted) => Promise<Answer>
} {
  let kept: { key: string; answer: Answer } | undefined
  return {
    async ahead(wanted) {
      kept = { key: keyOf(wanted), answer: await read(wanted) }
    },
    async take(wanted) {
      const known = kept
      kept = undefined
      return known?.key === keyOf(wanted) ? known.answer : read(wanted)
    },
  }
}

/** Two records say the same in whatever order. Nobody gets what was read for who was signed in before. */
function keyOf(wanted: unknown): string {
  return JSON.stringify([ownId(), wanted instanceof Object ? Object.entries(wanted).sort() : wanted])
}
