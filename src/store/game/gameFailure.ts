import { errorCodeOf, failureText, hasSessionEnded, isOffline } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { showToast } from '@/commons/toast'
import { gameTexts } from './gameTexts'

/** On the way to a game: a refusal has to be read, for anything else a short message will do. */
export async function tellFailure(failure: unknown): Promise<void> {
  if (isRefused(failure)) await showMessageBox(refusalBox(failure))
  else tellMishap(failure)
}

/** During a play, a refusal leaves the choice to try again. True for who would rather leave. */
export async function asksToLeave(failure: unknown): Promise<boolean> {
  if (isRefused(failure)) return showMessageBox({ ...refusalBox(failure), cancel: true })
  tellMishap(failure)
  return false
}

const isRefused = (failure: unknown): boolean => !hasSessionEnded(failure) && !!errorCodeOf(failure)

const refusalBox = (failure: unknown) => ({
  title: '',
  message: failureText(failure),
  confirmText: gameTexts.cDialogOk,
  cancelText: gameTexts.cDialogCancel,
  mustRead: true,
})

function tellMishap(failure: unknown): void {
  // The login page is there already.
  if (hasSessionEnded(failure)) return
  console.error(failure)
  showToast(isOffline(failure) ? gameTexts.offline : failureText(failure))
}
