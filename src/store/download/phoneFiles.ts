import { isAndroid } from '@/commons/env'
import { addressOfFile } from '@/commons/phone/fileAddress'
import { hasShell, startPlugin } from '@/commons/plugin'
import type { FileTransfer, LocalEntry, TransferError, TransferProgress } from '@/commons/plugin/shell'
import { releaseTransfer, runningTransfer } from '@/commons/plugin/runningTransfer'

/** What the phone can do with files, as promises. Without a native shell there are no files. */

/** The file or folder at this path; null where there is none. */
export function entryAt(path: string): Promise<LocalEntry | null> {
  if (!hasShell()) return Promise.resolve(null)
  return new Promise((resolve) => {
    startPlugin('file_resolveLocalFileSystemURL', {
      params: path,
      done: resolve,
      failed: () => resolve(null),
    })
  })
}

/** For what the page itself shows of the phone's files: it can't show a path. */
export async function addressAt(path: string): Promise<string> {
  const entry = await entryAt(path)
  return entry ? addressOfFile(entry) : path
}

/** Bytes of the file at this path; 0 where there is none. */
export async function sizeAt(path: string): Promise<number> {
  const entry = await entryAt(path)
  return entry ? sizeOf(entry) : 0
}

export async function sizeOf(entry: LocalEntry): Promise<number> {
  return (await factsOf(entry))?.size ?? 0
}

function factsOf(entry: LocalEntry): Promise<File | undefined> {
  return new Promise((resolve) => entry.file(resolve, () => resolve(undefined)))
}

/** A file that is already gone is no failure. */
export async function removeAt(path: string): Promise<void> {
  const entry = await entryAt(path)
  if (entry) await remove(entry)
}

function remove(entry: LocalEntry): Promise<void> {
  return new Promise((resolve) => {
    entry.remove(resolve, (reason) => {
      console.warn(`${entry.name} stays on the phone.`, reason)
      resolve()
    })
  })
}

/** Takes files out of a folder that have lain there since before this moment, but not the one at `wanted`. */
export async function removeOlder(path: string, moment: number, wanted: string): Promise<void> {
  const kept = (await entryAt(wanted))?.name
  for (const entry of await filesIn(path)) {
    const facts = entry.name === kept ? undefined : await factsOf(entry)
    if (facts && facts.lastModified < moment) await remove(entry)
  }
}

/** Bytes of all files that lie directly in the folder. */
export async function folderSize(path: string): Promise<number> {
  const sizes = await Promise.all((await filesIn(path)).map(sizeOf))
  return sizes.reduce((sum, size) => sum + size, 0)
}

async function filesIn(path: string): Promise<LocalEntry[]> {
  const folder = await entryAt(path)
  if (!folder) return []
  const entries = await new Promise<LocalEntry[]>((resolve, reject) => {
    folder.createReader().readEntries(resolve, reject)
  })
  return entries.filter(({ isFile }) => isFile)
}

export type Transfer = {
  /** Rejects with the phone's own words when the file didn't arrive. */
  ended: Promise<LocalEntry>
  abort: () => void
}

/** Some phones never tell that a transfer was stopped: after this time it counts as ended. */
const longestStopMilliseconds = 2000

/** Fetches a file, from its byte `start` on, unless another transfer runs. */
export function transfer(
  source: string,
  path: string,
  start: number,
  onProgress?: (progress: TransferProgress) => void,
): Transfer {
  startPlugin('download_initFileTransfer')
  const own = startPlugin('download_getDownloader') as FileTransfer
  let giveUp: (reason: Error) => void = () => undefined
  const ended = new Promise<LocalEntry>((done, failed) => {
    giveUp = failed
    if (runningTransfer.value) return failed(new Error('Another transfer runs.'))
    startPlugin('download_createDownloadTask', {
      params: {
        uriData: JSON.stringify({ source, startPos: start }),
        fileURL: isAndroid ? encodeURI(path) : path,
        start,
      },
      done,
      failed,
    })
    if (onProgress) startPlugin('download_taskOnProgress', { done: onProgress })
  })
  return {
    ended,
    abort: () => {
      own.abort()
      setTimeout(() => {
        releaseTransfer(own)
        giveUp(new Error('The transfer was stopped.'))
      }, longestStopMilliseconds)
    },
  }
}

/** The phone has lost its way to the server; any other reason lies with the file. */
export function isConnectionLost(reason: unknown): boolean {
  return (reason as Partial<TransferError> | undefined)?.code === 3
}
