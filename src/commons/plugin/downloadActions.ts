import type { Call } from './call'
import type { Table } from './row'
import { phoneShell, type FileTransfer } from './shell'
import { releaseTransfer, runningTransfer } from './runningTransfer'
import { tellTrouble } from './trouble'

/** A file to fetch: `uriData` is JSON text of its address (`source`) and the byte to go on from (`startPos`). */
export type DownloadTask = { uriData: string; fileURL: string; start: number }

/** The transfer that was asked for last. */
let transfer: FileTransfer | null = null

/** Downloads and the phone's files. */
export const downloadActions = {
  download_initFileTransfer: {
    both: () => {
      transfer = phoneShell().createFileTransfer()
    },
  },
  download_getDownloader: { both: () => transfer },
  download_createDownloadTask: { both: download },
  /** Answers with each progress record of the transfer. */
  download_taskOnProgress: {
    both: ({ done }) => {
      if (transfer) transfer.onprogress = done
      else console.warn('downloader is null')
    },
  },
  file_applicationStorageDirectory: { both: () => phoneShell().files.storageDirectory },
  file_resolveLocalFileSystemURL: {
    both: ({ params: path, done, failed }: Call<string>) => {
      try {
        phoneShell().files.resolve(path, done, failed)
      } catch (error) {
        tellTrouble('系统文件：', error)
        failed(error)
      }
    },
  },
} satisfies Table

/** One transfer at a time. The way is free before the caller hears of the end, so that it may start the next one. */
function download({ params: { uriData, fileURL, start }, done, failed }: Call<DownloadTask>): void {
  if (runningTransfer.value || !transfer) return
  const own = transfer
  const endWith = (tell: typeof done) => (answer: unknown) => {
    releaseTransfer(own)
    tell(answer)
  }
  runningTransfer.value = own
  own.download(uriData, fileURL, endWith(done), endWith(failed), {
    headers: { Range: `bytes=${start}-` },
  })
}
