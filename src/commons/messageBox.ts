import type { DialogOptions } from 'vant'
import type * as Kit from './dialog'
import { errorCodeStrings } from './errorCode'
import { messageBoxStrings } from './i18n/messageBox'
import { takeAsAnswer } from './navigation/wishes'
import { putOnTop } from './onTop'
import { sayPlainly } from './plainWords'

/** What a box is told beside its message. Title and buttons have texts of their own. */
type Box = Pick<DialogOptions, 'title' | 'allowHtml' | 'messageAlign'> & {
  /** Text, or a function that draws what stands in its place. */
  message: NonNullable<DialogOptions['message']>
  confirmText?: string
  cancelText?: string
  /** With a second button to turn the question down. */
  cancel?: boolean
  /** Enter alone doesn't confirm it: its button does something that can't be taken back. */
  needsTap?: boolean
  /** A tap beside the box closes it, too. */
  closeOnOutsideTap?: boolean
  /**
   * The box stays while screens change below it, and other boxes wait for its answer. The back key turns it down only
   * where it has a `cancel` button.
   */
  mustRead?: boolean
}

/** The button that was tapped; `closed` where the learner has turned away in another way: by the back key, say. */
export type BoxAnswer = 'confirm' | 'cancel' | 'closed'

/** Closes the box that stands, unless it must be read. */
let closeBox = (): void => undefined
/** Answers for those who asked in a box that was closed over their heads: they still wait. */
const waiting = new Set<() => void>()
/** The answer to the box that must be read, while one stands. */
let unread: Promise<BoxAnswer> | undefined

/** Has the box ready before somebody needs it. */
export function prepareMessageBox(): void {
  import('./dialog').catch(console.warn)
}

/**
 * Shows a message box; true when the learner confirmed. The phone's back key turns the box down, and the screen stays.
 * A navigation that is under way leaves the box standing, the next one closes it.
 */
export async function showMessageBox(box: Box): Promise<boolean> {
  return (await askInMessageBox(box)) === 'confirm'
}

/** For a box whose second button does something, too: who turns the box away has chosen neither. */
export async function askInMessageBox(box: Box): Promise<BoxAnswer> {
  const kit = await import('./dialog').catch(console.warn)
  if (!kit) {
    // A question would need its buttons: nobody has confirmed it.
    sayPlainly(box.cancel || typeof box.message !== 'string' ? errorCodeStrings.network : box.message)
    return 'closed'
  }
  while (unread) await unread
  closeBox()
  // A push message, say, has taken the place of another box.
  answerLeftQuestions()
  const answer = ask(kit, box)
  if (box.mustRead) unread = answer.finally(() => (unread = undefined))
  return answer
}

function ask({ showDialog, closeDialog }: typeof Kit, box: Box): Promise<BoxAnswer> {
  const { confirmText, cancelText, cancel, needsTap, closeOnOutsideTap, mustRead, ...options } = box
  return new Promise((resolve) => {
    const answer = (by: BoxAnswer): void => {
      takeAsAnswer()
      takeAway()
      resolve(by)
    }
    const turnDown = (): void => {
      closeDialog()
      answer('closed')
    }
    const stays = (): void => undefined
    const takeAway = putOnTop(mustRead && !cancel ? stays : turnDown)
    closeBox = (): void => {
      if (mustRead) return
      closeDialog()
      takeAway()
      waiting.add(() => resolve('closed'))
    }

    // By itself, the kit would close the box and tell nobody.
    const besideIt = { onClickOverlay: () => closeOnOutsideTap && turnDown() }
    showDialog({
      title: messageBoxStrings.title,
      confirmButtonText: confirmText ?? messageBoxStrings.confirm,
      cancelButtonText: cancelText ?? messageBoxStrings.cancel,
      showCancelButton: !!cancel,
      closeOnPopstate: false,
      // The app has both keys (`start/keyboard`): after the kit's Escape, its own would close what lies below, too.
      keyboardEnabled: false,
      className: needsTap ? 'needs-tap' : '',
      ...besideIt,
      ...options,
      // The kit answers a closed box with a rejection.
    }).then(
      () => answer('confirm'),
      () => answer('cancel'),
    )
  })
}

/**
 * Resolves once no box stands that must be read. What opens by itself waits for that: it would open below the box, and the
 * back key would close it unseen.
 */
export async function untilBoxRead(): Promise<void> {
  while (unread) await unread
}

export function closeMessageBox(): void {
  closeBox()
}

/**
 * To be called once the next screen stands: code of the last one that still waits for an answer gets a no. Some of that
 * code then goes back, unless it sees that the learner has left. Before the next screen stands, it couldn't see that.
 */
export function answerLeftQuestions(): void {
  for (const answer of waiting) answer()
  waiting.clear()
}
