import { exchange, type Answer, type Exchange } from './httpClient'
import { atMost } from './time/wait'

/** Waits until there is hope for what has failed; false says that there is none. */
type Hope = (failure: unknown, askedAt: number) => Promise<boolean>

let untilHopeful: Hope = () => Promise.resolve(false)

/** Whoever knows the phone and its network says when to try again: without them, all goes out once. */
export function giveSecondTries(hope: Hope): void {
  untilHopeful = hope
}

/** A second try was lost as well, and nothing has come since: further ones would only make a rush grow. */
let isInVain = false

/** The network has come back: what was lost before says nothing any more. */
export function hopeAgain(): void {
  isInVain = false
}

/** Of all that was lost together, one goes ahead: a platform that is down shall not hear twice from every phone. */
let ahead: Promise<void> | undefined
const longestAhead = 1000

/** Like `exchange`, but what only reads goes out once more where its answer is lost. Whoever waits notices nothing. */
export async function exchangeWithSecondTry(asked: Exchange): Promise<Answer> {
  const askedAt = Date.now()
  try {
    return await hear(asked)
  } catch (failure) {
    if (!asked.isReading || isInVain || !(await untilHopeful(failure, askedAt))) throw failure
    if (ahead) await atMost(longestAhead, ahead)
    if (isInVain) throw failure
  }
  const answer = hear(asked).catch((failure: unknown) => {
    if (!asked.signal?.aborted) isInVain = true
    throw failure
  })
  const end = (): void => void (ahead = undefined)
  ahead ??= answer.then(end, end)
  return answer
}

async function hear(asked: Exchange): Promise<Answer> {
  const answer = await exchange(asked)
  isInVain = false
  return answer
}
