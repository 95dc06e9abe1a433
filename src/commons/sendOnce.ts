import { isCut, isRefusal, mayHaveArrived, Setback } from './failure'
import { ownId } from './root'
import { keepJson, readJson } from './storage'

/** Something that must reach the platform once. Whoever looks for it rejects where that can't be told. */
export type Attempt<Answer, Found = Answer, Before = unknown> = {
  /** Where it goes, and what it is: other words or other goods at the same place are another attempt. */
  place: string
  /** With a `Setback` it says that nothing was sent after all. */
  send: () => Promise<Answer>
} & (
  | {
      /** For what there is once only (a vote, a score): what the platform has of it, or nothing. */
      hasArrived: (before: Before) => Promise<Found | Nothing>
      /** For what leaves no record of its own: how things stand before it is sent. `hasArrived` compares. */
      before?: Before
      findAlike?: undefined
    }
  | {
      /** For what there may be more of (comments, orders): all with these words, for these goods ... */
      findAlike: () => Promise<readonly (Found & { id: string })[]>
      hasArrived?: undefined
      before?: undefined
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
 *
 * A slow platform may take up what nobody waits for any more: after a time-out, a reload, in another tab. So the next try
 * goes on looking for a while before it sends anything. What there is once only needs no such patience: the platform
 * itself takes it once.
 */
export function sendOnce<Answer, Found = Answer, Before = unknown>(
  attempt: Attempt<Answer, Found, Before>,
): Promise<Answer | Found> {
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
export function findArrived<Answer, Found = Answer, Before = unknown>(
  attempt: Attempt<Answer, Found, Before>,
): Promise<Found | undefined> {
  return findEarlier(attempt, false)
}

/** The same, once it is known: while an earlier try may still arrive and be doubled, it looks again. */
export async function untilKnown<Answer, Found = Answer, Before = unknown>(
  attempt: Attempt<Answer, Found, Before>,
): Promise<Found | undefined> {
  // Whoever has sent it from this page also tells of it.
  await untilSent(attempt.place)
  return findEarlier(attempt, true)
}

const restMilliseconds = 2000

async function findEarlier<Answer, Found, Before>(
  attempt: Attempt<Answer, Found, Before>,
  isPatient: boolean,
): Promise<Found | undefined> {
  const name = nameOf(attempt.place)
  const doubt = readDoubts()[name]
  const isWaitedFor = isPatient && mayDouble(attempt, doubt?.before)
  while (doubt) {
    // Asked before the look: what another tab hears of meanwhile is looked for once more.
    const isOpen = mayArrive(readDoubts()[name])
    const found = await look(attempt, doubt)
    if (found || !isOpen) settle(name, doubt)
    if (found || !isOpen || !isWaitedFor) return found || undefined
    await new Promise((resolve) => setTimeout(resolve, restMilliseconds))
    // Somebody else has signed in: nothing is sent in their name.
    if (nameOf(attempt.place) !== name) throw new Setback()
  }
}

async function lookAndSend<Answer, Found, Before>(
  name: string,
  attempt: Attempt<Answer, Found, Before>,
): Promise<Answer | Found> {
  const { send, findAlike, before } = attempt
  const arrived = await findEarlier(attempt, true)
  if (arrived) return arrived
  const known = (await findAlike?.())?.map(({ id }) => id) ?? []
  // Another tab has sent it meanwhile.
  if (mayDouble(attempt, before) && mayArrive(readDoubts()[name])) return lookAndSend(name, attempt)

  const doubt: Doubt = { known, before, since: Date.now(), until: Date.now() + longestWay }
  writeDoubt(name, doubt)
  try {
    const answer = await send()
    settle(name, doubt)
    return answer
  } catch (failure) {
    const rest = { ...doubt, until: Date.now() + wayAfter(failure) }
    settle(name, doubt, failure instanceof Setback ? undefined : rest)
    // A refusal, too, may only mean that the platform has it: from an earlier try, or from another phone. But where
    // things merely stand otherwise than before, that may be the reason for it.
    const mayBeThere = !(failure instanceof Setback) && !(isRefusal(failure) && before !== undefined)
    // Once the session has ended, a look would be somebody else's.
    const canLook = mayBeThere && nameOf(attempt.place) === name
    const found = canLook && (await look(attempt, doubt).catch(() => Promise.reject(failure)))
    if (found || isRefusal(failure) || (canLook && !mayArrive(rest))) settle(name, doubt)
    if (found) return found
    throw failure
  }
}

async function look<Answer, Found, Before>(
  { hasArrived, findAlike }: Attempt<Answer, Found, Before>,
  { known, before }: Doubt,
): Promise<Found | Nothing> {
  return findAlike ? (await findAlike()).find(({ id }) => !known.includes(id)) : hasArrived(before as Before)
}

/** Sent again, it would be there twice. What there is once only, the platform itself takes once. */
function mayDouble<Answer, Found, Before>(
  { findAlike }: Attempt<Answer, Found, Before>,
  before: unknown,
): boolean {
  return !!findAlike || before !== undefined
}

/** Each learner on the phone has their own. */
function nameOf(place: string): string {
  return `${ownId()} ${place}`
}

/** Something was sent, and nobody knows whether it has arrived. */
type Doubt = {
  /** What looked alike before. */
  known: string[]
  before?: unknown
  since: number
  /** Until then, the platform may still take it up. */
  until?: number
}

/** So long the phone waits for an answer. After that, a slow platform may need as long again. */
const longestWay = 30_000
/** What was cut off has mostly never left the phone, and the learner waits. */
const wayAfterCut = 10_000

/** Milliseconds for which it may still be on its way. Where the platform has answered, it isn't any more. */
function wayAfter(failure: unknown): number {
  if (isCut(failure)) return wayAfterCut
  return mayHaveArrived(failure) ? longestWay : 0
}

function mayArrive({ until = 0 }: Partial<Doubt> = {}): boolean {
  const left = until - Date.now()
  // Of a clock that was put back, nobody knows anything.
  return left > 0 && left <= longestWay
}

/** A night may lie between two tries. Whoever says the same every morning means it anew. */
const longestDoubt = 20 * 60 * 60 * 1000

const storageKey = 'sent_in_doubt'

/** For phones that keep nothing. */
let doubtsOfPage: Record<string, Doubt> = {}

function readDoubts(): Partial<Record<string, Doubt>> {
  const doubts = Object.entries(readJson<Record<string, Doubt>>(storageKey) ?? doubtsOfPage)
  return Object.fromEntries(doubts.filter(([, { since }]) => Date.now() - since < longestDoubt))
}

/** There is no doubt any more, or another one; that of another tab stays. */
function settle(name: string, { since }: Doubt, rest?: Doubt): void {
  if (readDoubts()[name]?.since === since) writeDoubt(name, rest)
}

function writeDoubt(name: string, doubt?: Doubt): void {
  const { [name]: _before, ...others } = readDoubts() as Record<string, Doubt>
  doubtsOfPage = doubt ? { ...others, [name]: doubt } : others
  keepJson(storageKey, doubtsOfPage)
}
