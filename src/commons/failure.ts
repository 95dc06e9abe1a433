import { isAxiosError } from 'axios'
import { showToast } from 'vant/es/toast'
import { errorCodeStrings } from './errorCode'

/** The text that stands for every refusal without a text of its own. */
const GENERAL_FAILURE = '3'

/** The code with which the backend refused; empty for a lost network and other failures. */
export function errorCodeOf(failure: unknown): string {
  return isAxiosError<{ errorCode?: string | number }>(failure)
    ? String(failure.response?.data?.errorCode ?? '')
    : ''
}

/** The request got no answer at all, or a file of the app itself didn't come. */
export function isOffline(failure: unknown): boolean {
  return isAxiosError(failure)
    ? !failure.response
    : failure instanceof Error && lostFile.test(failure.message)
}

/** What Chrome, Firefox and Safari say about a script, and the build about a style sheet. */
const lostFile = /dynamically imported module|importing a module script|unable to preload css/i

/** The key under which `errorCodeStrings` tells of a failure. */
export function failureKey(failure: unknown): string {
  if (isOffline(failure)) return 'network'
  const code = errorCodeOf(failure)
  return code in errorCodeStrings ? code : GENERAL_FAILURE
}

/** What the learner reads about a failure. */
export function failureText(failure: unknown): string {
  const texts: Partial<Record<string, string>> = errorCodeStrings
  return texts[failureKey(failure)] ?? ''
}

export function showFailure(failure: unknown): void {
  console.error(failure)
  // An expired session has already led to the login page: a toast on top would only confuse.
  if (isAxiosError(failure) && failure.response?.status === 401) return
  showToast({ message: failureText(failure), position: 'bottom' })
}
