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

/**
 * Where the promise rejects, nothing has arrived. `isHeard` tells then whether nobody has to hear of it: the screen in
 * front knows, or the answer says that there is nothing new.
 */
export function expectArrival<Answer>(
  sending: Promise<Answer>,
  isHeard = (_answer: Answer): boolean => false,
): void {
  const arrival = sending.then(
    (answer) => isHeard(answer) || noteArrival(),
    () => undefined,
  )
  const patience = atMost(longestWait, arrival).finally(() => onTheirWay.delete(patience))
  onTheirWay.add(patience)
}

/** For whoever reads how things stand. What takes long isn't waited for: once it has come, `arrivals` tells. */
export async function untilArrived(): Promise<void> {
  // Only now, a screen that was just left tells what it still has to send.
  await nextTick()
  await Promise.all(onTheirWay)
}
