import { Setback } from '@/commons/failure'
import { commonsStrings } from '@/commons/i18n'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { hasShell, startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { settings } from '@/commons/settings'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'
import { bookParams } from './download/bookParams'
import { bringToPhone } from './download/bringToPhone'
import { useDownloadStore } from './download/download'
import { simpleDownload } from './download/simpleDownload'
import { fileNameOf, ownKey, type NewDownload } from './download/downloadRecord'
import { fileToKeep, type FileToKeep } from './download/fileToKeep'

const texts = defineTexts({
  zh: {
    downloads: '电子书打开即自动下载,请确认是否打开',
    failed: '打开电子书失败',
    onlyInApp: '浏览器不支持该类型文件，请到App查看',
  },
  en: {
    downloads: 'The e-book is downloaded when it opens. Open it?',
    failed: 'The e-book can’t be opened.',
    onlyInApp: 'Browsers can’t show this kind of file. Please open it in the app.',
  },
})

export type Reading = {
  /** Goes on while the learner reads, as study does. */
  during?: (read: () => Promise<unknown>) => Promise<unknown>
  /** What the book belongs to: it then stands among the learner's downloads, and opens without a network. */
  listedAs?: Omit<NewDownload, keyof FileToKeep>
  /** A book that isn't on the phone yet comes only if the learner agrees. */
  asksFirst?: boolean
  /** Takes the points for a listed book that isn't on the phone yet. */
  pay?: () => Promise<unknown>
  /** What the reader shows beside the book. */
  options?: unknown[]
  isWanted: () => boolean
}

/** E-books open in the phone's own reader, which takes them from the phone. */
export async function openBook(fileId: string, reading: Reading): Promise<void> {
  if (root.isWechat) return showToast(commonsStrings.commonsEpubTips)
  if (!hasShell()) return showToast(texts.onlyInApp)
  const { during = (read) => read(), options, isWanted } = reading
  const file = await findBook(fileId, reading)
  if (!file || !isWanted()) return
  await during(
    () =>
      new Promise((done, failed) => {
        startPlugin('openEpub', {
          ...bookParams(file, fileId, options),
          done,
          failed: () => failed(new Setback(texts.failed)),
        })
      }),
  )
}

/** Where the book lies; nothing when the learner turned the download down. */
async function findBook(
  fileId: string,
  { listedAs, asksFirst, pay, isWanted }: Reading,
): Promise<string | undefined> {
  const isHere = listedAs && !!(await useDownloadStore().findFile(ownKey(listedAs)))
  const isAgreed = isHere || !asksFirst || (await showMessageBox({ message: texts.downloads, cancel: true }))
  if (!isAgreed || !isWanted()) return undefined
  const findFile = (): Promise<FileToKeep> => masked(() => fileToKeep(fileId))
  if (listedAs) {
    // Its copy opens by this ending, whatever the file is called.
    return bringToPhone(listedAs, async () => ({ ...(await findFile()), extention: 'epub' }), pay)
  }

  const { url, total } = await findFile()
  const fileName = `${fileId}_${fileNameOf(url)}`
  const userId = settings().global.SIMPLA_DOWNLOAD_DIR
  return simpleDownload({ url, userId, fileName, size: total })
}
