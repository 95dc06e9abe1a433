import { stillWanted } from '@/commons/navigation/stillWanted'
import { startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { showToast } from '@/commons/toast'
import { useStudyStore } from '@/store/course/study'
import { bookParams } from '@/store/download/bookParams'
import { useDownloadStore } from '@/store/download/download'
import { itemIdOf, type DownloadRecord } from '@/store/download/downloadRecord'
import { openCopy, patienceMilliseconds } from '@/store/download/openCopy'
import { openItem } from '@/store/openItem'
import { downloadStrings as texts } from './i18n'

let openedLast = ''
export const wasOpenedLast = ({ key }: { key: string }): boolean => key === openedLast

/** Opens a complete download: with a network where it belongs, without one from the phone. */
export async function openDownload(key: string): Promise<void> {
  const isWanted = stillWanted()
  openedLast = key
  const store = useDownloadStore()
  const path = await store.findFile(key)
  const record = store.downloadListInfo[key]
  if (!record || !isWanted()) return
  const { type } = record
  if (type !== 'subject' && root.isConnectNetwork) {
    const isOpen = type === 'course' ? await openCourse(record) : await openKnowledge(record)
    if (isOpen || !isWanted()) return
  }
  if (!path) return showToast(texts.dlBadFile)
  if (type === 'subject') return openBookAt(path, record)
  if (type === 'course') useStudyStore().currentSection = record.childId
  await openCopy(record)
}

/** The course page begins with this section. False: the platform didn't answer. */
function openCourse(record: DownloadRecord): Promise<boolean> {
  const visit = { courseId: itemIdOf(record), sectionId: record.childId, patienceMilliseconds }
  return useStudyStore().validateCourseInfo(visit)
}

async function openKnowledge(record: DownloadRecord): Promise<true> {
  await openItem({ kind: 'knowledge', id: itemIdOf(record), isOfLibrary: record.isOfLibrary })
  return true
}

/** What comes with a learning path are e-books: the phone's own reader has them, whatever the network. */
function openBookAt(path: string, { childId }: DownloadRecord): void {
  startPlugin('openEpub', {
    ...bookParams(path, childId),
    iosFailed: () => showToast(texts.dlOpenEpubFailed),
  })
}
