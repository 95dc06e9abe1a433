import { RequestFailure } from './httpClient'
import { doubleTapMilliseconds } from './openOnce'

/** What a learner puts on a thing with one tap, and takes off with the next: a like, a follow, the star. */
export type ToggledMark = {
  /** The id under which the platform keeps it, as the screen has it by now. */
  idNow: () => string | null | undefined
  /** Null: there is none. */
  show: (id: string | null) => unknown
  /** Gives the id of the new one. */
  add: () => Promise<string>
  remove: (id: string) => Promise<unknown>
  /** Shows what holds. */
  readAgain?: () => Promise<unknown>
  /** Between the two calls, what lists say of it is older than the learner's tap. */
  isOnItsWay?: (is: boolean) => void
}

/** Stands for the id of a mark that is on its way. */
const sending = 'sending'

/** What is being sent, by its name: does the learner want the mark by now? */
const underWay = new Map<string, { isWanted: boolean }>()
/** The second half of a double tap would take back the first, also where the answer is there by then. */
let last = { name: '', tappedAt: -Infinity }

/**
 * Puts the mark there or takes it off: at once, the answer only confirms it. Whoever thinks better of it before that is
 * there sees that at once, too, and it goes out next. Tells what the platform has in the end, and a tap in between
 * nothing. Rejects where the platform refuses; the screen shows what holds then.
 */
export async function toggleMark(
  name: string,
  { idNow, show, add, remove, readAgain, isOnItsWay }: ToggledMark,
): Promise<'added' | 'removed' | undefined> {
  const tappedAt = performance.now()
  if (last.name === name && tappedAt - last.tappedAt < doubleTapMilliseconds) return undefined
  last = { name, tappedAt }
  /** As the platform has it. */
  let id = idNow() || null
  const earlier = underWay.get(name)
  if (earlier) {
    earlier.isWanted = !id
    show(id ? null : sending)
    return undefined
  }
  const own = { isWanted: !id }
  underWay.set(name, own)
  isOnItsWay?.(true)
  show(id ? null : sending)
  try {
    while (own.isWanted !== !!id) {
      if (id) {
        await remove(id)
        id = null
      } else {
        id = await add()
        // What can't be known by an id would be sent for ever.
        if (!id) throw new RequestFailure('unanswered', 200)
      }
    }
    show(id)
    isOnItsWay?.(false)
  } catch (failure) {
    isOnItsWay?.(false)
    // The platform says what holds: the request may have arrived, and only its answer got lost.
    const isKnown = await readAgain?.().then(
      () => true,
      () => false,
    )
    if (!isKnown) show(id)
    if (!!idNow() !== own.isWanted) throw failure
  } finally {
    underWay.delete(name)
  }
  return own.isWanted ? 'added' : 'removed'
}
