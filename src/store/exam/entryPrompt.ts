import type { ExamUserRecord } from '@/api/exam'
import { buttonsOf, entryStatuses, type EntryAction, type EntryStatus } from './entryOffers'
import {
  canShowViewDetailButton,
  checkExamScores,
  isExamDetail,
  isNotAllowRepeat,
  isSpecialKind,
} from './entryStatus'
import { entryTexts } from './entryTexts'

/** The words and buttons that belong to an entry status. */
export type EntryPrompt = { message: string; confirm: EntryButton; cancel?: EntryButton }
export type EntryButton = { does: EntryAction; text: string }

export function entryPrompt(exam: ExamUserRecord, status: EntryStatus): EntryPrompt | undefined {
  const buttons = buttonsOf[status]
  if (!buttons) return undefined
  // The page behind "details" only says that there are none yet.
  const isWaiting = status === entryStatuses.retakeWhileMarked
  const hidesDetails =
    (exam.paperViewRule === 3 && isExamDetail(status) && !isWaiting) ||
    (status === entryStatuses.overWithDetails && !canShowViewDetailButton(exam))
  // A retake must not be the only way out of the box.
  const rest: typeof buttons = buttons[1] === 'retake' ? ['close', 'retake'] : ['close']
  const [confirm, cancel] = hidesDetails ? rest : buttons
  return {
    message: messageOf(exam, status),
    confirm: { does: confirm, text: isWaiting ? entryTexts.gotIt : textOf(confirm, cancel) },
    cancel: cancel && { does: cancel, text: textOf(cancel, confirm) },
  }
}

/** The buttons of `entryPrompt` for the exam's own page, where there is nothing to close. The last is the main one. */
export function entryButtons(exam: ExamUserRecord, status: EntryStatus): EntryButton[] {
  const prompt = entryPrompt(exam, status)
  if (!prompt) return [{ does: 'start', text: entryTexts.start }]
  const hidden: EntryAction[] = ['close']
  if (isNotAllowRepeat(exam, status)) hidden.push('retake')
  // The list of all attempts leads there, too.
  if (hasAttemptList(exam) || status === entryStatuses.retakeWhileMarked) hidden.push('showDetails')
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
  const { detailsLater, retake } = entryStatuses
  if ((status === detailsLater || status === retake) && exam.paperViewRule === 2) {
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
