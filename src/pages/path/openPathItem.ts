import type { SubjectItem } from '@/api/path'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { showMessageBox } from '@/commons/messageBox'
import { askHere } from '@/commons/navigation/askHere'
import { showToast } from '@/commons/toast'
import { isLightLearning, openLightLearning } from '@/store/lightLearning'
import { launchItem } from '@/store/path/launchItem'
import { useSubjectStore } from '@/store/path/subject'
import { isWaiting } from '@/store/path/unlockOrder'
import { subjectStrings } from './i18n'

/** Opens an item of the path in the store: in its turn, and for whoever is registered. Who may not is told why. */
export async function openPathItem(item: SubjectItem, { isOutside = false } = {}): Promise<void> {
  const { url } = item
  if (!isOutside && url && isLightLearning(url)) await openLightLearning(url)
  else await openInTurn(item, isOutside)
}

async function openInTurn(item: SubjectItem, isOutside: boolean): Promise<void> {
  const subject = useSubjectStore()
  // What stands before it may have been finished elsewhere.
  if (subject.locks.has(item.id)) await askHere(() => subject.updateSubjectChapters().catch(console.warn))
  const lock = subject.locks.get(item.id)
  if (lock) {
    const { order, first } = lock
    const rule = order === 'chapters' ? subjectStrings.chapterOrder : subjectStrings.itemOrder
    const reason = isWaiting(first) ? studyTerms.awaited(first.name) : subjectStrings.first(first.name)
    return void (await showMessageBox({ message: `${rule}\n${reason}` }))
  }
  const mayOpen = subject.isRegister || (await askHere(() => subject.newRegisterSubject()))
  if (!mayOpen) return showToast(subjectStrings.notRegistered)
  await launchItem(item, { subjectId: subject.subjectInfo!.id, isOutside })
}
