import { failureText, hasSessionEnded, mayHaveArrived, reasonOf, Setback } from '@/commons/failure'
import { showToast } from '@/commons/toast'

/** In the platform's own words, where it has some. */
export function tellFailure(failure: unknown, otherwise: string): void {
  if (failure instanceof Setback && !failure.message) return
  console.error(String(failure))
  // The session has lapsed: the login page is opening.
  if (hasSessionEnded(failure)) return
  const { message } = reasonOf<{ message: string }>(failure) ?? {}
  showToast(message || (mayHaveArrived(failure) ? failureText(failure) : otherwise))
}
