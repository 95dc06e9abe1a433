import { showToast } from 'vant/es/toast'
import { useDownloadStore, type DownloadList } from './download'
import { isAndroid } from '@/commons/env'
import { hasShell, startPlugin } from '@/commons/plugin'
import type { LocalEntry, TransferProgress } from '@/commons/plugin/shell'
import { root } from '@/commons/root'
import { settings } from '@/commons/settings'
import { readJson } from '@/commons/storage'
import { defineTexts } from '@/commons/texts'

const texts = defineTexts({
  zh: { failed: '下载失败', busy: '有文件正在下载，请稍后再试' },
  en: {
    failed: 'The download failed.',
    busy: 'Another file is being downloaded. Please try again in a moment.',
  },
})

/** Fills the download list from the phone. Once it is there, the list in memory is the newer one. */
export function getDBDownloadInfo(): void {
  const store = useDownloadStore()
  if (Object.keys(store.downloadListInfo).length) return
  store.GET_DB_INFO(readJson<DownloadList>(settings().dl.dbTag))
}

type FileOfOwner = {
  url: string
  /** The learner's id; for single files that nobody lists, `SIMPLA_DOWNLOAD_DIR` of the settings. */
  userId: string
  /** "img": the picture that the next start shows. */
  flag?: 'img'
}

/** Where the phone keeps a file. */
export function getDownloadPath({ url, userId, flag }: FileOfOwner): string {
  const { DOWNLOADDIR, START_IMGS } = settings().global
  const folder = flag === 'img' ? START_IMGS : DOWNLOADDIR
  const [address = ''] = url.split('?')
  const encodedName = address.slice(address.lastIndexOf('/') + 1)
  // Android is given encoded paths: a name that is encoded already would be encoded twice, and never be found.
  const name = isAndroid ? decoded(encodedName) : encodedName
  return `${startPlugin('file_applicationStorageDirectory')}${folder}${isAndroid ? '/' : '_'}${userId}/${name}`
}

function decoded(name: string): string {
  try {
    return decodeURI(name)
  } catch {
    return name
  }
}

/** The path of a file that is on the phone; null when it isn't. */
export async function openLocalFile(url: string, userId: string): Promise<string | null> {
  if (!hasShell()) return null
  const path = getDownloadPath({ url, userId })
  return (await entryAt(path)) && path
}

/**
 * Brings one file to the phone, outside the download list, and answers the address at which it opens there.
 * What an earlier try left is completed. Without a native shell the file opens from where it lies.
 * The learner waits under the loader and reads of a failure; the next start's picture comes quietly.
 */
export async function simpleDownload(
  file: FileOfOwner & {
    /** Bytes of the whole file. */
    size?: number
    onProgress?: (progress: TransferProgress) => void
  },
): Promise<string> {
  if (!hasShell()) return file.url
  if (file.flag === 'img') return fetchToPhone(file)

  root.loaded = true
  try {
    return await fetchToPhone(file)
  } catch (failure) {
    showToast(failure === otherRuns ? texts.busy : texts.failed)
    throw failure
  } finally {
    root.loaded = false
  }
}

const otherRuns = new Error('The phone fetches one file at a time.')

async function fetchToPhone({
  size = 0,
  onProgress,
  ...file
}: Parameters<typeof simpleDownload>[0]): Promise<string> {
  const path = getDownloadPath(file)
  let entry = await entryAt(path)
  const sizeHere = entry ? await sizeOf(entry) : 0
  const isWhole = file.flag === 'img' || sizeHere === size
  if (!entry || !isWhole) {
    if (useDownloadStore().downLoadingStatus) throw otherRuns
    // A longer file is an older one: it is fetched anew.
    entry = await transfer(file.url, path, sizeHere < size ? sizeHere : 0, onProgress)
  }
  return isAndroid ? entry.localURL : path
}

function transfer(
  url: string,
  path: string,
  start: number,
  onProgress?: (progress: TransferProgress) => void,
): Promise<LocalEntry> {
  return new Promise((done, failed) => {
    startPlugin('download_initFileTransfer')
    startPlugin('download_createDownloadTask', {
      params: {
        uriData: JSON.stringify({ source: url, startPos: start }),
        fileURL: isAndroid ? encodeURI(path) : path,
        start,
      },
      done,
      failed,
    })
    if (onProgress) startPlugin('download_taskOnProgress', { done: onProgress })
  })
}

function entryAt(path: string): Promise<LocalEntry | null> {
  return new Promise((resolve) => {
    startPlugin('file_resolveLocalFileSystemURL', {
      params: path,
      done: resolve,
      failed: () => resolve(null),
    })
  })
}

function sizeOf(entry: LocalEntry): Promise<number> {
  return new Promise((resolve) => {
    entry.file(
      (file) => resolve(file.size),
      () => resolve(0),
    )
  })
}
