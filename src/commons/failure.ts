import { errorCodeStrings } from './errorCode'
import { commonsStrings } from './i18n'
import { RequestFailure } from './httpClient'
import { showToast } from './toast'

/** The text that stands for every trouble without one of its own. */
const GENERAL_FAILURE = '3'

/** The code with which the backend refused; empty for a lost network and other failures. */
export function errorCodeOf(failure: unknown): string {
  return String(reasonOf<{ errorCode?: string | number }>(failure)?.errorCode ?? '')
}

/** What the platform has said with its refusal, if anything. */
export function reasonOf<Reason extends object>(failure: unknown): Partial<Reason> | undefined {
  return failure instanceof RequestFailure ? ((failure.reason ?? undefined) as Partial<Reason>) : undefined
}

/** The status with which the platform has answered; 0 without an answer. */
export function statusOf(failure: unknown): number {
  return failure instanceof RequestFailure ? failure.status : 0
}

/**
 * The platform refuses, and will refuse again. A lapsed session, a rush and a trouble of its own pass: those are no
 * refusals.
 */
export function isRefusal(failure: unknown): boolean {
  if (!(failure instanceof RequestFailure) || failure.mishap !== 'refused') return false
  const { status } = failure
  return status >= 400 && status < 500 && ![401, 408, 425, 429].includes(status)
}

/** The platform itself has refused, for a reason. Without one, a gateway on the way may have said so, for a while. */
export function isFinalRefusal(failure: unknown): boolean {
  return isRefusal(failure) && !!errorCodeOf(failure)
}

/** Whoever asked is signed in no more. */
export function hasSessionEnded(failure: unknown): boolean {
  return statusOf(failure) === 401
}

/** The platform has no such thing, or has it no more. */
export function isGone(failure: unknown): boolean {
  return statusOf(failure) === 404 || isMissing(failure)
}

/** Nothing was refused: there is no answer where a thing would be. */
function isMissing(failure: unknown): boolean {
  return failure instanceof RequestFailure && failure.mishap === 'missing'
}

/** There is nothing of the kind: the platform itself says so, no gateway on the way to it. */
export function isNone(failure: unknown): boolean {
  return isGone(failure) || isFinalRefusal(failure)
}

/** It isn't for this learner. */
export function isForbidden(failure: unknown): boolean {
  return statusOf(failure) === 403
}

/** What the platform means by a final refusal: asking again changes nothing. */
export type Verdict = 'gone' | 'forbidden' | 'refused'

/** Nothing where the platform hasn't decided, but is in trouble. */
export function verdictOf(failure: unknown): Verdict | undefined {
  if (isMissing(failure)) return 'gone'
  if (!isFinalRefusal(failure)) return undefined
  if (isGone(failure)) return 'gone'
  if (isForbidden(failure)) return 'forbidden'
  return errorCodeOf(failure) === GENERAL_FAILURE ? undefined : 'refused'
}

/** The request got no answer at all, or a file of the app itself didn't come. */
export function isOffline(failure: unknown): boolean {
  return failure instanceof RequestFailure
    ? !failure.status
    : failure instanceof Error && lostFile.test(failure.message)
}

/** The connection broke. Nobody has given up waiting. */
export function isCut(failure: unknown): boolean {
  return failure instanceof RequestFailure && failure.mishap === 'lost'
}

/** The phone, or a gateway on the way, waits no longer: the platform may have taken it, or may still do so. */
export function mayHaveArrived(failure: unknown): boolean {
  return isOffline(failure) || statusOf(failure) === 504
}

/** Nobody has decided anything: the phone doesn't reach the platform, or the platform is down. */
export function isUndecided(failure: unknown): boolean {
  return isOffline(failure) || (statusOf(failure) >= 500 && !errorCodeOf(failure))
}

/** What Chrome, Firefox and Safari say about a script, and the build about a style sheet. */
const lostFile = /dynamically imported module|importing a module script|unable to preload css/i

/** The key under which `errorCodeStrings` tells of a failure. */
export function failureKey(failure: unknown): string {
  if (mayHaveArrived(failure)) return 'network'
  const code = errorCodeOf(failure)
  return code in errorCodeStrings ? code : GENERAL_FAILURE
}

/** The code of a refusal whose reason has a text; empty for all other failures. */
export function refusalOf(failure: unknown): string {
  const key = failureKey(failure)
  return ['network', GENERAL_FAILURE].includes(key) ? '' : key
}

/**
 * A failure that brings its own words for the learner. Without words, there is nothing to tell: the learner has read of
 * it already, has turned something down, or has left.
 */
export class Setback extends Error {}

/** What the learner reads about a failure; `otherwise` where the platform gives no reason that has a text. */
export function failureText(failure: unknown, otherwise?: string): string {
  if (failure instanceof Setback) return failure.message
  const texts: Partial<Record<string, string>> = errorCodeStrings
  const key = failureKey(failure)
  if (key !== GENERAL_FAILURE) return texts[key] ?? ''
  if (otherwise) return otherwise
  const verdict = verdictOf(failure)
  if (verdict === 'gone' || verdict === 'forbidden') return errorCodeStrings[verdict]
  return generalText(failure, verdict)
}

/** Whoever is called for help learns the reason from its number. Without one, the fault is the app's own. */
export function generalText(failure: unknown, verdict?: 'refused'): string {
  const text = errorCodeStrings[verdict ?? GENERAL_FAILURE]
  const number = errorCodeOf(failure) || statusOf(failure)
  return number ? commonsStrings.numbered(text, number) : text
}

/** Whoever takes these up tells the learner, unless they no longer want what has failed. */
const toldElsewhere = new WeakSet<Error>()

/** The caller tells of it alone, for the same failure also reaches whoever has asked. */
export function tellAlone(failure: unknown): void {
  if (failure instanceof Error) toldElsewhere.add(failure)
}

/** In a short message, unless the caller has another way to `tell` it. */
export function showFailure(
  failure: unknown,
  otherwise?: string,
  tell: (message: string) => unknown = showToast,
): void {
  if (failure instanceof Setback && !failure.message) return
  if (failure instanceof Error && toldElsewhere.has(failure)) return
  console.error(failure)
  // An expired session has already led to the login page: a toast on top would only confuse.
  if (hasSessionEnded(failure)) return
  const message = failureText(failure, otherwise)
  if (message) tell(message)
}
