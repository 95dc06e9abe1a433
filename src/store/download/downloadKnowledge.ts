import { showToast } from 'vant/es/toast'
import { commonsStrings } from '@/commons/i18n'
import { hasShell } from '@/commons/plugin'
import { defineTexts } from '@/commons/texts'
import { useDownloadStore } from './download'
import { ownKey, type NewDownload } from './downloadRecord'
import { documentToKeep, fileToKeep, type FileToKeep } from './fileToKeep'

const texts = defineTexts({
  zh: { onPhonesOnly: '请在手机 App 中下载', isListed: '已经下载' },
  en: {
    onPhonesOnly: 'Downloads are kept by the app on your phone.',
    isListed: 'You had already download the file',
  },
})

/** A knowledge item, as far as its download needs it. */
export type KnowledgeFile = {
  id: string
  name: string
  /** Id of its file. */
  resourceId: string
  /** 0 video, 1 audio, 2 Word, 3 PDF, 4 Excel, 5 PowerPoint, 6 e-book, 7 text, 8 other. */
  type: number
  /** "epub" makes an e-book of any type. */
  fileType?: string
}

/** Phones open these as they are. Of all others they get a PDF copy. */
const opensAsItIs = [0, 1, 3, 6]

/**
 * For the download entry of a knowledge item: puts it on the phone and tells the learner so. `pay` takes the points: it
 * runs once, when the file is known and the learner agrees to mobile data; where it fails, nothing is downloaded.
 * Failures pass through to the screen.
 */
export async function downloadKnowledge(item: KnowledgeFile, pay?: () => Promise<unknown>): Promise<void> {
  if (!hasShell()) return void showToast(texts.onPhonesOnly)
  const { resourceId, type, fileType } = item
  const listed = listedKnowledge(item)
  const store = useDownloadStore()
  store.getDBDownloadInfo()
  if (store.downloadListInfo[ownKey(listed)]) return void showToast(texts.isListed)

  const isWhole = opensAsItIs.includes(Number(type)) || fileType === 'epub'
  const file = await (isWhole ? fileToKeep(resourceId) : documentToKeep(resourceId))
  const isComing = await store.startDownload({ ...listed, ...file }, { pay })
  if (isComing) showToast(commonsStrings.settingsdownloaded)
}

/** How an item stands among the learner's downloads. */
export function listedKnowledge({
  id,
  name,
  resourceId,
}: Pick<KnowledgeFile, 'id' | 'name' | 'resourceId'>): Omit<NewDownload, keyof FileToKeep> {
  return { type: 'knowledge', itemId: id, childId: resourceId, childName: name, resourceId }
}
