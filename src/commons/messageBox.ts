import type { DialogOptions } from 'vant'
import { messageBoxStrings } from './i18n/messageBox'

/** What a box is told beside its message. Title and buttons have texts of their own. */
type Box = Pick<DialogOptions, 'title' | 'allowHtml' | 'messageAlign' | 'className'> & {
  /** Text, or a function that draws what stands in its place. */
  message: NonNullable<DialogOptions['message']>
  confirmText?: string
  cancelText?: string
  /** With a second button to turn the question down. */
  cancel?: boolean
  /** A tap beside the box closes it, too. */
  closeOnOutsideTap?: boolean
}

let closeBoxes: () => void = () => undefined

/** Shows a message box; true when the learner confirmed. The box outlives a navigation that is under way. */
export async function showMessageBox(box: Box): Promise<boolean> {
  const { showDialog, closeDialog } = await import('./dialog')
  closeBoxes = closeDialog
  const { confirmText, cancelText, cancel, closeOnOutsideTap, ...options } = box
  try {
    await showDialog({
      title: messageBoxStrings.title,
      confirmButtonText: confirmText ?? messageBoxStrings.confirm,
      cancelButtonText: cancelText ?? messageBoxStrings.cancel,
      showCancelButton: !!cancel,
      closeOnClickOverlay: !!closeOnOutsideTap,
      closeOnPopstate: false,
      ...options,
    })
    return true
  } catch {
    // The kit answers a closed box with a rejection.
    return false
  }
}

export function closeMessageBox(): void {
  closeBoxes()
}
