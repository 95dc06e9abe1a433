import { isAxiosError } from 'axios'
import { showToast } from 'vant/es/toast'
import { failureText, isOffline } from '@/commons/failure'

export function say(message: string, position: 'middle' | 'bottom' = 'bottom'): void {
  showToast({ message, position, duration: 2000 })
}

/** In the platform's own words, where it has some. */
export function tellFailure(failure: unknown, otherwise: string): void {
  console.error(String(failure))
  const answer = isAxiosError<{ message?: string }>(failure) ? failure.response : undefined
  // The session has lapsed: the login page is opening.
  if (answer?.status === 401) return
  say(answer?.data?.message || (isOffline(failure) ? failureText(failure) : otherwise))
}
