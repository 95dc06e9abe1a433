import { LatestAnswer } from './lists/latestAnswer'
import { masked } from './loadingMask'
import { openScreen, prepareScreen, type OpenedWith, type ScreenName } from './navigation/screens'
import { stillWanted } from './navigation/stillWanted'
import { ownId } from './root'

/** Whoever turned back on the way may come again later: by then, the answer is old. */
const keptMilliseconds = 60_000

/**
 * What the way to a screen has to read first, so that whoever can't have it stays where they are. The screen isn't made
 * to wait for the same answer again:
 *
 *     const lotteries = readAhead(fetchLottery)
 *     await readThenOpen(() => lotteries.ahead(id), 'lottery', { id })  // the way there
 *     useLoaded(() => props.id, lotteries.take)                         // the screen, which links open, too
 */
export function readAhead<Wanted, Answer>(
  read: (wanted: Wanted) => Promise<Answer>,
): {
  ahead: (wanted: Wanted) => Promise<Answer>
  /** What was read ahead, once, also where it is still on its way; everything else is read now. */
  take: (wanted: Wanted) => Promise<Answer>
} {
  type Reading = { answer: Promise<Answer>; isTaken: boolean }
  let kept: { key: string; answer: Answer; at: number } | undefined
  const underWay = new Map<string, Reading>()
  const answers = new LatestAnswer()

  function begin(key: string, wanted: Wanted): Reading {
    const end = (): boolean => underWay.get(key) === reading && underWay.delete(key)
    const reading: Reading = { answer: read(wanted).finally(end), isTaken: false }
    underWay.set(key, reading)
    return reading
  }

  return {
    async ahead(wanted) {
      const isLatest = answers.ask()
      const key = keyOf(wanted)
      // Whoever has given up and comes again waits for the same answer: some readings begin something.
      const reading = underWay.get(key) ?? begin(key, wanted)
      const answer = await reading.answer
      if (isLatest() && !reading.isTaken) kept = { key, answer, at: Date.now() }
      return answer
    },
    async take(wanted) {
      const key = keyOf(wanted)
      const known = kept
      kept = undefined
      const reading = underWay.get(key)
      if (reading) {
        reading.isTaken = true
        // What is wanted from now on is asked for anew.
        underWay.delete(key)
        return reading.answer.catch(() => read(wanted))
      }
      const isFresh = known?.key === key && Date.now() - known.at < keptMilliseconds
      return isFresh ? known.answer : read(wanted)
    },
  }
}

/**
 * Reads what a screen needs, and opens it then. Rejects where it can't be had: the learner stays where they are, and the
 * caller says why. Whoever has left or opened something else meanwhile waits no longer.
 */
export async function readThenOpen<Name extends ScreenName>(
  read: () => Promise<unknown>,
  name: Name,
  ...values: OpenedWith<Name>
): Promise<void> {
  prepareScreen(name)
  const isWanted = stillWanted()
  try {
    await masked(read)
  } catch (failure) {
    if (isWanted()) throw failure
    return console.warn(failure)
  }
  if (isWanted()) await openScreen(name, ...values)
}

/**
 * Two records say the same in whatever order, and so do 7 from a list and "7" from an address. Nobody gets what was read
 * for who was signed in before.
 */
function keyOf(wanted: unknown): string {
  const parts = [ownId(), wanted instanceof Object ? Object.entries(wanted).sort() : wanted]
  return JSON.stringify(parts, (_, part: unknown) => (typeof part === 'number' ? String(part) : part))
}
