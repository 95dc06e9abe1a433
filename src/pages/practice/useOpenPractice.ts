import { showFailure } from '@/commons/failure'
import { useOnce } from '@/commons/useOnce'
import { usePracticeStore, type PracticeWay } from '@/store/practice/practice'
import { practiceStrings } from './i18n'

/** Opens a practice to answer it. A refusal is told, and the screen stays. */
export function useOpenPractice(): (way: PracticeWay) => Promise<void> {
  const practice = usePracticeStore()
  return useOnce(async (way: PracticeWay) => {
    try {
      await practice.openPractice(way)
    } catch (failure) {
      showFailure(failure, practiceStrings.enterFailed)
    }
  }).run
}
