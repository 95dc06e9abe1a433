import { showToast } from 'vant/es/toast'
import { fetchFile } from '@/api/files'
import { getResourceUrl } from '@/commons/addresses'
import { Setback } from '@/commons/failure'
import { commonsStrings } from '@/commons/i18n'
import { showMessageBox } from '@/commons/messageBox'
import { startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { openLocalFile, simpleDownload } from '@/store/download/downloadManager'
import type { StudiedSection } from '@/store/course/studyLog'
import { studyStrings } from '../i18n'
import { studyInViewer } from './nativeViewer'
import type { Elsewhere } from './section'

/** E-books open in the phone's own reader, which takes them from the phone. */
export const book: Elsewhere = {
  async open(section, { isPreview, isWanted }) {
    await openBook(section.resourceId, {
      studied: isPreview ? undefined : section,
      asksFirst: true,
      isWanted,
    })
  },
}

type Reading = {
  /** The section whose study it is. */
  studied?: StudiedSection
  /** A book that isn't on the phone yet comes only if the learner agrees. */
  asksFirst?: boolean
  isWanted: () => boolean
}

export async function openBook(fileId: string, { studied, asksFirst, isWanted }: Reading): Promise<void> {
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
  await studyInViewer(
    studied,
    () =>
      new Promise((done, failed) => {
        startPlugin('openEpub', {
          params: [file],
          iosParams: [file, userId, fileId, 'epub'],
          done,
          failed: () => failed(new Setback(studyStrings.book.failed)),
        })
      }),
  )
}

async function mayDownload(): Promise<boolean> {
  const { downloads, usesMobileData } = studyStrings.book
  const questions = root.isWifiNetwork ? [downloads] : [downloads, usesMobileData]
  for (const message of questions) if (!(await showMessageBox({ message, cancel: true }))) return false
  return true
}
