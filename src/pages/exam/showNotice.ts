import { showFailure } from '@/commons/failure'
import { closeMessageBox, showMessageBox } from '@/commons/messageBox'
import { showToast } from '@/commons/toast'
import type { SittingNotice, SittingScreen } from '@/store/exam/sittingScreen'
import { sittingStrings as texts } from './i18n/sitting'

/** Tells a learner what happens to their exam. Ends when a box has been read, at once for a toast. */
export async function showNotice(notice: SittingNotice): Promise<void> {
  switch (notice.kind) {
    case 'refused':
      return showFailure(notice.failure)
    case 'minutesLeft':
    case 'extended':
      return showToast(texts[notice.kind](notice.minutes))
    case 'switchesLeft':
      return showBox(texts.switchesLeft(notice.count))
    case 'answersUpdated':
      return showBox(texts.answersUpdated)
    case 'questionsChanged':
      return showBox(texts.questionsChanged(notice.numbers), texts.notesTitle)
    case 'handedIn': {
      const isToMark = notice.isSubjective && notice.reason === 'learner'
      const { lostAnswers, lostPhotos } = notice
      const more = [
        isToMark && texts.awaitsMarking,
        lostAnswers && texts.missesAnswers(lostAnswers),
        lostPhotos && texts.missesPhotos(lostPhotos),
      ]
      return showBox([texts.handedIn[notice.reason], ...more].filter(Boolean).join(''))
    }
    default:
      showToast(texts[notice.kind])
  }
}

export const confirmHandIn: SittingScreen['confirmHandIn'] = (gaps) =>
  showMessageBox({ message: texts.confirmHandIn(gaps), cancel: true })

async function showBox(message: string, title?: string): Promise<void> {
  closeMessageBox()
  await showMessageBox({ message, ...(title && { title }) })
}
