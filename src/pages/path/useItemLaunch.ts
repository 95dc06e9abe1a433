import { onBeforeUnmount, onDeactivated } from 'vue'
import type { SubjectItem } from '@/api/path'
import { showFailure } from '@/commons/failure'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { isLightLearning, openLightLearning } from '@/store/lightLearning'
import { launchItem } from '@/store/path/launchItem'
import { useSubjectStore } from '@/store/path/subject'
import { subjectStrings } from './i18n'

/** Opens the items of the path in the store: each in its turn, and for whoever is registered. */
export function useItemLaunch({ isOutside = false } = {}): { link: (item: SubjectItem) => Promise<void> } {
  const subject = useSubjectStore()
  const launches = new LatestAnswer()
  // Another page has opened: what is still on its way must not open above it.
  onDeactivated(() => launches.void())
  onBeforeUnmount(() => launches.void())

  const { run } = useOnce(async (item: SubjectItem) => {
    const { url, id } = item
    if (!isOutside && url && isLightLearning(url)) return void openLightLearning(url).catch(showFailure)

    const isWanted = launches.ask()
    // What stands before it may have been finished elsewhere.
    if (subject.locks.has(id)) await masked(() => subject.updateSubjectChapters()).catch(console.warn)
    if (!isWanted()) return
    const lock = subject.locks.get(id)
    if (lock) {
      const order = lock.order === 'chapters' ? subjectStrings.chapterOrder : subjectStrings.itemOrder
      const message = `${order}\n${subjectStrings.first(lock.first.name)}`
      return void (await showMessageBox({ message }))
    }
    const mayOpen = subject.isRegister || (await masked(() => subject.newRegisterSubject()))
    if (!isWanted()) return
    if (!mayOpen) return showToast(subjectStrings.notRegistered)
    await launchItem(item, { subjectId: subject.subjectInfo!.id, isOutside })
  })

  return {
    link: async (item) => {
      await run(item).catch(showFailure)
    },
  }
}
