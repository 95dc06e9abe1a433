/*
 * Asks the learner, has the store delete the entry behind a loading mask, and tells how it went.
 */
import type { AskFeedItem } from '@/api/community/records'
import { showFailure } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { showToast } from '@/commons/toast'
import { useAskStore } from '@/store/community/ask'
import { askStrings } from './i18n'

/** Deletes something that waits for its review, or was refused. True once it is gone. */
export async function removeOwn(entry: AskFeedItem): Promise<boolean> {
  const { askTipsTitle: title, askTipsText: message, askResult: confirmText } = askStrings
  if (!(await showMessageBox({ title, message, confirmText, cancel: true }))) return false
  try {
    // The success message comes only after the store is done; a rejection skips it.
    await masked(() => useAskStore().remove(entry))
    showToast(askStrings.askDeletedeSuccess, { duration: 1000 })
    return true
  } catch (failure) {
    showFailure(failure, askStrings.askDeletedeError)
    // Callers can't tell a failure from a refusal to confirm: either way the entry stays.
    return false
  }
}
