import { knowledgeTypes, type Knowledge } from '@/api/knowledge'
import { commonsStrings } from '@/commons/i18n'
import { masked } from '@/commons/loadingMask'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'
import { useDownloadStore } from './download'
import { ownKey, type NewDownload } from './downloadRecord'
import { documentToKeep, fileToKeep, type FileToKeep } from './fileToKeep'
import { freeBytes, phoneIsFull } from './phoneSpace'
import { isHalted, transferState } from './transferState'

const texts = defineTexts({
  zh: { isListed: '已经下载' },
  en: { isListed: 'You had already download the file' },
})

/** Phones open these as they are. Of all others but pictures they get a PDF copy. */
const { mp4, mp3, pdf, epub } = knowledgeTypes
const opensAsItIs: number[] = [mp4, mp3, pdf, epub]

type KnowledgeFile = Pick<Knowledge, 'id' | 'name' | 'resourceId' | 'type' | 'fileType' | 'isOfLibrary'>

/**
 * For the download entry of a knowledge item: puts it on the phone and tells the learner so. `pay` takes the points: it
 * runs once, when the file is known and the learner agrees to mobile data; where it fails, nothing is downloaded.
 * Failures pass through to the screen.
 */
export async function downloadKnowledge(item: KnowledgeFile, pay?: () => Promise<unknown>): Promise<void> {
  const { resourceId, type, fileType } = item
  const listed = listedKnowledge(item)
  const store = useDownloadStore()
  store.getDBDownloadInfo()
  const key = ownKey(listed)
  const state = transferState(key)
  if (isHalted(state)) {
    const { total, progress } = store.downloadListInfo[key]!
    if ((await freeBytes()) < total - progress) throw phoneIsFull()
    // It was paid for when it was listed.
    if ((await store.resumeDownload(key)) !== 'declined') showToast(commonsStrings.settingsdownloaded)
    return
  }
  if (state) return showToast(texts.isListed)

  const isWhole = opensAsItIs.includes(Number(type)) || fileType === 'epub'
  const file = await masked(() => (isWhole ? fileToKeep(resourceId) : documentToKeep(resourceId, 'known')))
  const isComing = await store.startDownload({ ...listed, ...file }, { pay })
  if (isComing) showToast(commonsStrings.settingsdownloaded)
}

/** How an item stands among the learner's downloads. */
export function listedKnowledge({
  id,
  name,
  resourceId,
  isOfLibrary,
}: Pick<KnowledgeFile, 'id' | 'name' | 'resourceId' | 'isOfLibrary'>): Omit<NewDownload, keyof FileToKeep> {
  return { type: 'knowledge', itemId: id, childId: resourceId, childName: name, resourceId, isOfLibrary }
}
