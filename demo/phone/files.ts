import type { Files, FileTransfer, LocalEntry, TransferError } from '@/commons/plugin/shell'
import { note } from './journal'

/**
 * The phone's files really lie in the browser, in its cache storage. As on a phone, each has a path, which the phone's
 * own player and viewers know and no page may show, and an address for pages, which says nothing to those. A service
 * worker (`worker.js`) answers the addresses, also without a network.
 */
const cacheName = 'demo-phone-files'
const storageDirectory = 'file:///demo-phone/'
const addressForPages = new URL('./demo-phone-files/', document.baseURI).href

export const pathOf = (address: string): string => address.replace(addressForPages, storageDirectory)
const addressOf = (path: string): string => path.replace(storageDirectory, addressForPages)

/** Where the browser finds what the phone's own player or viewer shall open. What only pages know, they don't. */
export function openedByPhone(path: unknown): string | undefined {
  const wanted = String(path ?? '')
  return wanted.startsWith(addressForPages) ? undefined : addressOf(wanted)
}

const notFound = 1
const connectionLost = 3
const aborted = 4
/** What happens to files while nobody looks, for tests and for the control panel. */
export const fileControls = {
  bytesPerSecond: Infinity,
  /** The part of a file after which its transfer breaks off, from 0 to 1. */
  breaksOffAt: 1,
  freeBytes: 8 * 1024 ** 3,
  /** The phone's clean-up takes all files whose path contains this text. */
  async loseFiles(part: string): Promise<void> {
    const cache = await caches.open(cacheName)
    for (const { url } of await cache.keys()) if (decodeURI(url).includes(part)) await cache.delete(url)
  },
}

export async function bytesOfFiles(): Promise<number> {
  const files = await Promise.all((await pathsUnder(storageDirectory)).map(blobAt))
  return files.reduce((sum, file) => sum + (file?.size ?? 0), 0)
}

/** While a file arrives, this much time passes between two writes. */
const writeEveryMilliseconds = 1000

export function serveFiles(): void {
  const worker = new URL('demo-phone-worker.js', document.baseURI)
  navigator.serviceWorker?.register(worker).catch(console.error)
}

export const files: Files = {
  storageDirectory,
  resolve(path, done, failed) {
    note('files.resolve', [path])
    void entryAt(pathOf(path)).then((entry) => (entry ? done(entry) : failed({ code: notFound })), failed)
  },
}

/** A download that goes on where an earlier one ended, and leaves what it has when it is cut off. */
export function createFileTransfer(): FileTransfer {
  const stop = new AbortController()
  const transfer: FileTransfer = {
    onprogress: null,
    download(sourceText, target, done, failed, { headers }) {
      note('fileTransfer.download', [sourceText, target, headers])
      const { source, startPos } = JSON.parse(sourceText) as { source: string; startPos: number }
      const task = { source: decoded(source), target: decoded(target), start: startPos, headers }
      receive(task, transfer, stop.signal).then(done, (error: unknown) => {
        console.info('The transfer ended early:', error)
        const code = stop.signal.aborted ? aborted : error instanceof NotThere ? notFound : connectionLost
        failed({ source, target, code } satisfies TransferError)
      })
    },
    abort() {
      note('fileTransfer.abort', [])
      stop.abort()
    },
  }
  return transfer
}

/** Most callers encode addresses and paths, as a phone wants them; some don't. */
function decoded(address: string): string {
  try {
    return decodeURI(address)
  } catch {
    return address
  }
}

class NotThere extends Error {}

type Task = { source: string; target: string; start: number; headers: Record<string, string> }

async function receive(task: Task, transfer: FileTransfer, signal: AbortSignal): Promise<LocalEntry> {
  const answer = await fetch(task.source, { headers: task.headers, signal })
  if (!answer.ok || !answer.body) throw new NotThere(`${task.source} answered ${answer.status}`)

  const earlier = answer.status === 206 ? await blobAt(task.target) : undefined
  const parts: BlobPart[] = earlier ? [earlier.slice(0, task.start)] : []
  const type = answer.headers.get('Content-Type') ?? ''
  const save = (): Promise<void> => write(task.target, new Blob(parts, { type }))

  const length = Number(answer.headers.get('Content-Length'))
  let loaded = 0
  let savedAt = Date.now()
  const reader = answer.body.getReader()
  try {
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      for (const piece of piecesOf(part.value)) {
        parts.push(piece)
        loaded += piece.length
        transfer.onprogress?.({ lengthComputable: length > 0, loaded, total: length })
        const { bytesPerSecond, breaksOffAt } = fileControls
        if (bytesPerSecond < Infinity) await sleep((piece.length / bytesPerSecond) * 1000)
        const begun = earlier ? task.start : 0
        const isBrokenOff = breaksOffAt < 1 && begun + loaded >= breaksOffAt * (begun + length)
        if (isBrokenOff || signal.aborted) throw new Error('The connection has ended.')
        if (Date.now() - savedAt > writeEveryMilliseconds) {
          await save()
          savedAt = Date.now()
        }
      }
    }
  } finally {
    await save()
  }
  const entry = await entryAt(task.target)
  if (!entry) throw new Error('The browser has no room for the file.')
  return entry
}

const largestPiece = 16 * 1024

function piecesOf(bytes: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer>[] {
  const count = Math.ceil(bytes.length / largestPiece)
  return Array.from({ length: count }, (_, at) => bytes.subarray(at * largestPiece, (at + 1) * largestPiece))
}

const sleep = (milliseconds: number): Promise<void> => new Promise((wake) => setTimeout(wake, milliseconds))

async function write(path: string, content: Blob): Promise<void> {
  const cache = await caches.open(cacheName)
  await cache.put(addressOf(path), new Response(content, { headers: { 'Content-Type': content.type } }))
}

async function blobAt(path: string): Promise<Blob | undefined> {
  return (await (await caches.open(cacheName)).match(addressOf(path)))?.blob()
}

async function entryAt(path: string): Promise<LocalEntry | null> {
  const content = await blobAt(path)
  if (content) return fileEntry(path, content)
  const inside = await pathsUnder(path)
  return inside.length || path === storageDirectory ? folderEntry(path) : null
}

async function pathsUnder(folder: string): Promise<string[]> {
  const start = new URL(addressOf(folder).replace(/\/*$/, '/')).href
  const stored = await (await caches.open(cacheName)).keys()
  return stored.flatMap(({ url }) => (url.startsWith(start) ? pathOf(url) : []))
}

function fileEntry(path: string, content: Blob): LocalEntry {
  const name = decodeURIComponent(path.split('/').pop() ?? '')
  return {
    ...emptyEntry(path, name),
    isFile: true,
    file: (done) => done(new File([content], name, { type: content.type })),
    remove: (done, failed) =>
      void caches
        .open(cacheName)
        .then((cache) => cache.delete(addressOf(path)))
        .then(() => done(), failed),
  }
}

function folderEntry(path: string): LocalEntry {
  return {
    ...emptyEntry(path, path.replace(/\/$/, '').split('/').pop() ?? ''),
    isDirectory: true,
    createReader: () => ({
      readEntries: (done, failed) =>
        void pathsUnder(path)
          .then((paths) => Promise.all(paths.map(entryAt)))
          .then((entries) => done(entries.filter((entry) => entry !== null)), failed),
    }),
  }
}

function emptyEntry(path: string, name: string): LocalEntry {
  return {
    isFile: false,
    isDirectory: false,
    name,
    fullPath: path,
    localURL: addressOf(path),
    file: (_done, failed) => failed?.({ code: notFound }),
    remove: (_done, failed) => failed?.({ code: notFound }),
    createReader: () => ({ readEntries: (_done, failed) => failed?.({ code: notFound }) }),
  }
}
