import { nextTick, ref, watch } from 'vue'
import { atMost, roughly } from './time/wait'

/*
 * Learners go on while the platform hasn't heard yet of what they have done: study time, an exam, a homework. What sends
 * it says so here, and every screen that tells how far they are follows with `useComeBack`.
 */

const longestWait = 5000
const onTheirWay = new Set<Promise<unknown>>()

/** Rises with everything that has arrived: what a screen has read before may be old. */
export const arrivals = ref(0)

/** Whatever it is that comes next: who waits for something of their own looks anew each time. */
export function nextArrival(): Promise<void> {
  return new Promise((resolve) => watch(arrivals, () => resolve(), { once: true }))
}

/** For what nobody could wait for: it has lain on the phone, maybe since yesterday. */
export function noteArrival(): void {
  arrivals.value += 1
}

/**
 * For what the platform still works on after it has taken it, such as an exam: whoever has asked at once for how things
 * stand asks again a little later.
 */
export function expectMarks(): void {
  for (const pause of [5000, 20_000]) setTimeout(noteArrival, roughly(pause))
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
