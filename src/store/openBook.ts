import { showToast } from 'vant/es/toast'
import { fetchFile } from '@/api/files'
import { getResourceUrl } from '@/commons/addresses'
import { Setback } from '@/commons/failure'
import { commonsStrings } from '@/commons/i18n'
import { showMessageBox } from '@/commons/messageBox'
import { startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { defineTexts } from '@/commons/texts'
import { openLocalFile, simpleDownload } from './download/downloadManager'

const texts = defineTexts({
  zh: {
    downloads: '电子书打开即自动下载,请确认是否打开',
    usesMobileData: '当前为3G/4G网络，是否确认下载？',
    failed: '打开电子书失败',
  },
  en: {
    downloads: 'The e-book is downloaded when it opens. Open it?',
    usesMobileData: 'You are using mobile data. Download it anyway?',
    failed: 'The e-book can’t be opened.',
  },
})

type Reading = {
  /** Goes on while the learner reads, as study does. */
  during?: (read: () => Promise<unknown>) => Promise<unknown>
  /** A book that isn't on the phone yet comes only if the learner agrees. */
  asksFirst?: boolean
  isWanted: () => boolean
}

/** E-books open in the phone's own reader, which takes them from the phone. */
export async function openBook(
  fileId: string,
  { during = (read) => read(), asksFirst, isWanted }: Reading,
): Promise<void> {
  if (root.isWechat) return void showToast(commonsStrings.commonsEpubTips)
  const userId = root.global.currentUser?.id ?? ''
  const { configId, path, size } = await fetchFile(fileId)
  const url = getResourceUrl(configId, 'viewUrl', path)
  const isHere = !!(await openLocalFile(url, userId))
  if (!isWanted() || (asksFirst && !isHere && !(await mayDownload()))) return

  const file = await simpleDownload({ url, userId, size }).catch(() => {
    throw new Setback() // The learner has read of it.
  })
  if (!isWanted()) return
  await during(
    () =>
      new Promise((done, failed) => {
        startPlugin('openEpub', {
          params: [file],
          iosParams: [file, userId, fileId, 'epub'],
          done,
          failed: () => failed(new Setback(texts.failed)),
        })
      }),
  )
}

async function mayDownload(): Promise<boolean> {
  const { downloads, usesMobileData } = texts
  const questions = root.isWifiNetwork ? [downloads] : [downloads, usesMobileData]
  for (const message of questions) if (!(await showMessageBox({ message, cancel: true }))) return false
  return true
}
