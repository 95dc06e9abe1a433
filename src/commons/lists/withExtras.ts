import { atMost } from '../time/wait'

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
