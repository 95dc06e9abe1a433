import { stillHere } from './stillHere'
import { newestWish } from './wishes'

/**
 * Does the learner still want what they have tapped? For what opens or plays something after an answer: false once they
 * have left, or have tapped something else that opens. Whatever runs inside that tap may ask, too.
 */
export function stillWanted(): () => boolean {
  const isNewest = newestWish()
  const isHere = stillHere()
  return () => isNewest() && isHere()
}
