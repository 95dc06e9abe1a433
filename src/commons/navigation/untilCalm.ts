import { isAnswering } from '../loadingMask'
import { currentRoute, nextScreen } from './history'
import { presentWish } from './wishes'

/** Here, nobody is in the middle of something. */
const calmPlaces = ['login', 'home']

/**
 * For a question that comes by itself, and that everybody should read. What the learner has tapped may still be on its
 * way, and the question would lie over it: then it waits until they are back. `isUndisturbed` is the `presentWish` from
 * before an answer on which the question depends.
 */
export async function untilCalm(isUndisturbed = presentWish()): Promise<void> {
  const isCalm = (): boolean =>
    isUndisturbed() && !isAnswering.value && calmPlaces.includes(String(currentRoute().matched[0]?.name))
  while (!isCalm()) {
    await nextScreen()
    isUndisturbed = presentWish()
  }
}
