import { atMost, wait } from '../time/wait'

/** Milliseconds. What comes so soon comes with the rest, and nothing on the screen moves. */
export const aMoment = 1000

/**
 * What belongs together, and what one can do without: both are asked for at once, and the answer doesn't wait for an
 * extra that is slow or fails. Each extra has a place of its own that the screen watches, and joins in whenever it
 * comes. Until then that place holds nothing, and the screen shows neither a 0 nor an "empty" for it.
 *
 *     const followers = shallowRef<number>()
 *     useLoaded(() => props.id, (id) =>
 *       withExtras(fetchTopic(id), countFollowers(id).then((count) => (followers.value = count))))
 */
export async function withExtras<Answer>(
  answer: Answer | Promise<Answer>,
  ...extras: Promise<unknown>[]
): Promise<Answer> {
  const settled = Promise.all(extras.map((extra) => extra.catch(console.warn)))
  const arrived = await answer
  await inAMoment(settled)
  return arrived
}

/** For an extra, once all else is there. Undefined: it hasn't come yet. */
export function inAMoment<Extra>(extra: Promise<Extra>): Promise<Extra | undefined> {
  return atMost(aMoment, extra)
}

/** Milliseconds after the first answer, on a quick network. */
const patience = 3000

/**
 * For answers of one kind that several services give. One that takes much longer than another counts as failed: a service
 * that hangs holds up none of the others. On a slow network all take long, and none is given up for that.
 */
export function settleTogether<Answer>(asked: Promise<Answer>[]): Promise<PromiseSettledResult<Answer>[]> {
  const begin = performance.now()
  const first = new Promise((resolve) => asked.forEach((answer) => answer.then(resolve, () => undefined)))
  const end = first
    .then(() => wait(Math.max(patience, 2 * (performance.now() - begin))))
    .then(() => Promise.reject(new Error('It takes too long.')))
  return Promise.allSettled(asked.map((answer) => Promise.race([answer, end])))
}
