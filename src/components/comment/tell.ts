import { isAxiosError } from 'axios'
import { failureText, isOffline } from '@/commons/failure'
import { showToast } from '@/commons/toast'

/** In the platform's own words, where it has some. */
export function tellFailure(failure: unknown, otherwise: string): void {
  console.error(String(failure))
  const answer = isAxiosError<{ message?: string }>(failure) ? failure.response : undefined
  // The session has lapsed: the login page is opening.
  if (answer?.status === 401) return
  showToast(answer?.data?.message || (isOffline(failure) ? failureText(failure) : otherwise))
}
