import { isRefusal, Setback } from './failure'
import { ownId } from './root'
import { keepJson, readJson } from './storage'

/** Something that must reach the platform once. Whoever looks for it rejects where that can't be told. */
export type Attempt<Answer, Found = Answer> = {
  /** Where it goes, and what it is: other words or other goods at the same place are another attempt. */
  place: string
  /** With a `Setback` it says that nothing was sent after all. */
  send: () => Promise<Answer>
} & (
  | {
      /** For what there is once only (a vote, a score): what the platform has of it, or nothing. */
      hasArrived: () => Promise<Found | Nothing>
      findAlike?: undefined
    }
  | {
      /** For what there may be more of (comments, orders): all with these words, for these goods ... */
      findAlike: () => Promise<readonly (Found & { id: string })[]>
      hasArrived?: undefined
    }
)

type Nothing = false | null | undefined

/**
 * Sends what must not reach the platform twice, though an answer may get lost: a vote, a comment, an order. Gives the
 * answer, or what was found in its place; rejects only while nobody has seen it arrive.
 *
 *     const order = await sendOnce({
 *       place: `order ${goods.id}`,
 *       send: () => placeOrder(goods.id),
 *       findAlike: async () => (await fetchOwnOrders()).filter(({ goodsId }) => goodsId === goods.id),
 *     })
 *
 * After a failure it looks whether the platform has it all the same. While that is in doubt, the phone remembers it, also
 * over a restart, and the learner's next try begins with a look. Of things that look alike, only what has come since the
 * first try counts. Whoever sends once more what is still under way waits for that.
 */
export function sendOnce<Answer, Found = Answer>(attempt: Attempt<Answer, Found>): Promise<Answer | Found> {
  const name = nameOf(attempt.place)
  const sending = underWay.get(name) ?? lookAndSend(name, attempt).finally(() => underWay.delete(name))
  underWay.set(name, sending)
  return sending as Promise<Answer | Found>
}

const underWay = new Map<string, Promise<unknown>>()

/** For screens that are opened again: resolves once nothing is under way there any more. */
export async function untilSent(place: string): Promise<void> {
  await underWay.get(nameOf(place))?.catch(() => undefined)
}

/** For forms that are opened again: what has arrived of a try that was in doubt. */
export async function findArrived<Answer, Found = Answer>(
  attempt: Attempt<Answer, Found>,
): Promise<Found | undefined> {
  const name = nameOf(attempt.place)
  const doubt = readDoubts()[name]
  const found = doubt && (await look(attempt, doubt))
  if (found) writeDoubt(name)
  return found || undefined
}

async function lookAndSend<Answer, Found>(
  name: string,
  attempt: Attempt<Answer, Found>,
): Promise<Answer | Found> {
  const arrived = await findArrived(attempt)
  if (arrived) return arrived
  const known = readDoubts()[name]?.known ?? (await attempt.findAlike?.())?.map(({ id }) => id) ?? []
  const doubt = { known, since: Date.now() }
  writeDoubt(name, doubt)
  try {
    const answer = await attempt.send()
    writeDoubt(name)
    return answer
  } catch (failure) {
    const wasSent = !(failure instanceof Setback)
    // Once the session has ended, a look would be somebody else's.
    const isTheirs = nameOf(attempt.place) === name
    // A refusal, too, may only mean that the platform has it: from an earlier try, or from another phone.
    const found = wasSent && isTheirs && (await look(attempt, doubt).catch(() => Promise.reject(failure)))
    if (found || !wasSent || isRefusal(failure)) writeDoubt(name)
    if (found) return found
    throw failure
  }
}

async function look<Answer, Found>(
  { hasArrived, findAlike }: Attempt<Answer, Found>,
  { known }: Doubt,
): Promise<Found | Nothing> {
  return findAlike ? (await findAlike()).find(({ id }) => !known.includes(id)) : hasArrived()
}

/** Each learner on the phone has their own. */
function nameOf(place: string): string {
  return `${ownId()} ${place}`
}

/** Something was sent, and nobody knows whether it has arrived. */
type Doubt = {
  /** What looked alike before the first try. */
  known: string[]
  since: number
}

/** A night may lie between two tries. Whoever says the same every morning means it anew. */
const longestDoubt = 20 * 60 * 60 * 1000

const storageKey = 'sent_in_doubt'

/** For phones that keep nothing. */
let doubtsOfPage: Record<string, Doubt> = {}

function readDoubts(): Record<string, Doubt> {
  const doubts = Object.entries(readJson<Record<string, Doubt>>(storageKey) ?? doubtsOfPage)
  return Object.fromEntries(doubts.filter(([, { since }]) => Date.now() - since < longestDoubt))
}

/** Without a `doubt`, there is none any more. */
function writeDoubt(name: string, doubt?: Doubt): void {
  const { [name]: _before, ...others } = readDoubts()
  doubtsOfPage = doubt ? { ...others, [name]: doubt } : others
  keepJson(storageKey, doubtsOfPage)
}
