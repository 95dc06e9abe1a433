import type { ExamUserRecord } from '@/api/exam'
import {
  canShowViewDetailButton,
  checkExamScores,
  isNotAllowRepeat,
  isSpecialKind,
  type EntryStatus,
} from './entryStatus'
import { entryTexts } from './entryTexts'

/** What a button of the prompt does when it is tapped; closing the prompt in another way does nothing. */
export type EntryAction = 'start' | 'signUp' | 'cancelSignUp' | 'showDetails' | 'retake' | 'goOn' | 'close'

/** The words and buttons that belong to an entry status. */
export type EntryPrompt = { message: string; confirm: EntryButton; cancel?: EntryButton }
export type EntryButton = { does: EntryAction; text: string }

type Buttons = [confirm: EntryAction, cancel?: EntryAction]

const close: Buttons = ['close']
const details: Buttons = ['showDetails', 'close']
const detailsOrRetake: Buttons = ['showDetails', 'retake']
const goOn: Buttons = ['close', 'goOn']
const retake: Buttons = ['close', 'retake']
const signedUp: Buttons = ['cancelSignUp', 'close']

/** Statuses 0 and 5 are missing: there the learner may start, and is asked so. */
const buttonsOf: Partial<Record<EntryStatus, Buttons>> = {
  1: ['signUp', 'close'],
  2: signedUp,
  3: signedUp,
  4: close,
  6: detailsOrRetake,
  7: details,
  8: close,
  9: details,
  10: close,
  11: close,
  12: close,
  13: close,
  14: goOn,
  15: close,
  16: detailsOrRetake,
  17: close,
  18: retake,
  19: details,
  20: retake,
  21: close,
  22: close,
  23: detailsOrRetake,
  24: details,
  25: goOn,
  26: details,
  28: close,
  29: close,
  30: signedUp,
  31: close,
  32: retake,
  33: detailsOrRetake,
}

const withDetails = [6, 7, 9, 19, 23, 24, 26, 33]

export function entryPrompt(exam: ExamUserRecord, status: EntryStatus): EntryPrompt | undefined {
  const buttons = buttonsOf[status]
  if (!buttons) return undefined
  const hidesDetails =
    (exam.paperViewRule === 3 && withDetails.includes(status)) ||
    (status === 26 && !canShowViewDetailButton(exam))
  // A retake must not be the only way out of the box.
  const [confirm, cancel] = !hidesDetails ? buttons : buttons[1] === 'retake' ? retake : close
  return {
    message: messageOf(exam, status),
    // The result of status 16 isn't ready: its page says so.
    confirm: { does: confirm, text: status === 16 ? entryTexts.gotIt : textOf(confirm, cancel) },
    cancel: cancel && { does: cancel, text: textOf(cancel, confirm) },
  }
}

/** The buttons of `entryPrompt` for the exam's own page, where there is nothing to close. The last is the main one. */
export function entryButtons(exam: ExamUserRecord, status: EntryStatus): EntryButton[] {
  const prompt = entryPrompt(exam, status)
  if (!prompt) return [{ does: 'start', text: entryTexts.start }]
  const hidden: EntryAction[] = ['close']
  if (isNotAllowRepeat(exam, status)) hidden.push('retake')
  // The list of all attempts leads there, too; and the result of status 16 isn't ready.
  if (hasAttemptList(exam) || status === 16) hidden.push('showDetails')
  const { cancel, confirm } = prompt
  return [...(cancel ? [cancel] : []), confirm].filter(({ does }) => !hidden.includes(does))
}

export function hasAttemptList(exam: ExamUserRecord): boolean {
  return !isSpecialKind(exam) && exam.examRegist?.status !== 4 && (exam.examedTimes ?? 0) > 1
}

function textOf(action: EntryAction, beside?: EntryAction): string {
  if (action === 'start') return entryTexts.start
  if (action !== 'close') return entryTexts.actions[action]
  if (!beside) return entryTexts.confirm
  return beside === 'signUp' || beside === 'showDetails' ? entryTexts.cancel : entryTexts.gotIt
}

function messageOf(exam: ExamUserRecord, status: EntryStatus): string {
  if ((status === 8 || status === 20) && exam.paperViewRule === 2) {
    if (canShowViewDetailButton(exam)) return ''
    if (!isSpecialKind(exam) && !checkExamScores(exam)) {
      return exam.examRecord?.status === 5 ? entryTexts.notMarked : entryTexts.notPassed
    }
  }
  const texts: Partial<Record<EntryStatus, string>> = {
    ...entryTexts.status,
    ...(exam.paperViewRule === 3 && entryTexts.withoutPapers),
  }
  return texts[status] ?? ''
}
