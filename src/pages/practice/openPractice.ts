import { showFailure } from '@/commons/failure'
import { usePracticeStore, type PracticeWay } from '@/store/practice/practice'
import { practiceStrings } from './i18n'

/** Opens a practice to answer it. A refusal is told, and the screen stays. */
export async function openPractice(way: PracticeWay): Promise<void> {
  try {
    await usePracticeStore().openPractice(way)
  } catch (failure) {
    showFailure(failure, practiceStrings.enterFailed)
  }
}
