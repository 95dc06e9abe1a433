import { nextTick, ref } from 'vue'
import { atMost } from './time/wait'

/*
 * Learners go on while the platform hasn't heard yet of what they have done: study time, an exam, a homework. What sends
 * it says so here, and every screen that tells how far they are follows with `useComeBack`.
 */

const longestWait = 5000
const onTheirWay = new Set<Promise<unknown>>()

/** Rises with everything that has arrived: what a screen has read before may be old. */
export const arrivals = ref(0)

/** For what nobody could wait for: it has lain on the phone, maybe since yesterday. */
export function noteArrival(): void {
  arrivals.value += 1
}

/** Rejects the promise, nothing has arrived. */
export function expectArrival(sending: Promise<unknown>): void {
  const arrival: Promise<unknown> = sending
    .then(noteArrival, () => undefined)
    .finally(() => onTheirWay.delete(arrival))
  onTheirWay.add(arrival)
}

/** For whoever reads how things stand. It ends after a while in any case: what comes later, `arrivals` tells. */
export async function untilArrived(): Promise<void> {
  // Only now, a screen that was just left tells what it still has to send.
  await nextTick()
  if (onTheirWay.size) await atMost(longestWait, Promise.all(onTheirWay))
}
