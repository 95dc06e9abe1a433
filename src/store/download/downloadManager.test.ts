/*
 * Runs the download functions and the list store against a phone held in memory: `files` says what
 * lies there, `fetched` collects what was asked for. A fetch adds nothing to `files`, so the tests
 * judge paths, requested start bytes, the loader and the saved list. Each test begins with a new
 * store, empty storage and a working network.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { useDownloadStore } from './download'
import { getDBDownloadInfo, getDownloadPath, simpleDownload } from './downloadManager'
import type { FileTransfer, PhoneShell } from '@/commons/plugin/shell'
import { root } from '@/commons/root'

/** Files on the phone by path, with their bytes. */
let files: Record<string, number>
/** What the phone was asked to fetch, from which byte on. */
let fetched: { source: string; startPos: number }[]
let isNetworkUp: boolean

beforeEach(() => {
  setActivePinia(createPinia())
  localStorage.clear()
  files = {}
  fetched = []
  isNetworkUp = true
  const entry = (path: string) => ({ file: (done: (file: object) => void) => done({ size: files[path] }) })
  const transfer = {
    download: (source: string, path: string, done: (entry: object) => void, failed: () => void) => {
      fetched.push(JSON.parse(source))
      // The answer comes in a later task, so `isNetworkUp` is read when the transfer ends, not
      // when it is requested.
      setTimeout(() => (isNetworkUp ? done(entry(path)) : failed()))
    },
  } as unknown as FileTransfer
  window.phoneShell = {
    files: {
      storageDirectory: 'file:///docs/',
      resolve: (path: string, done: (entry: object) => void, failed: () => void) =>
        path in files ? done(entry(path)) : failed(),
    },
    createFileTransfer: () => transfer,
  } as unknown as PhoneShell
})
afterEach(() => {
  delete window.phoneShell
})

// The first address has a slash in its query: unless the query is cut off before the last slash is
// looked for, the file would be named `home`.
it.each([
  { url: 'https://a.bc/x/abc.pdf?t=1&back=/home', flag: undefined, path: 'download_files_u1/abc.pdf' },
  { url: 'https://a.bc/x/start.png', flag: 'img' as const, path: 'start_imgs_u1/start.png' },
])('$url lies in $path', ({ url, flag, path }) => {
  expect(getDownloadPath({ url, userId: 'u1', flag })).toBe(`file:///docs/${path}`)
})

// Of 1000 bytes, 400 are continued from byte 400 and exactly 1000 need no request. 1200 can't be
// continued, so that file starts again at 0, as a missing one does.
it.each([
  { here: 'nothing', size: undefined, startPos: [0] },
  { here: 'a part', size: 400, startPos: [400] },
  { here: 'the whole file', size: 1000, startPos: [] },
  { here: 'an older, longer file', size: 1200, startPos: [0] },
])('with $here on the phone it fetches the rest', async ({ size, startPos }) => {
  const path = 'file:///docs/download_files_u1/abc.pdf'
  if (size) files[path] = size
  const url = 'https://a.bc/abc.pdf'
  expect(await simpleDownload({ url, userId: 'u1', size: 1000 })).toBe(path)
  expect(fetched).toEqual(startPos.map((start) => ({ source: url, startPos: start })))
})

it('a failed or refused download ends the loader', async () => {
  const file = { url: 'https://a.bc/abc.pdf', userId: 'u1', size: 1000 }
  isNetworkUp = false
  const running = simpleDownload(file)
  // The loader is set before the first wait inside `simpleDownload`, so it can be checked without
  // awaiting anything.
  expect(root.loaded).toBe(true)
  // The fake reports its failure without a reason, and `simpleDownload` passes on just what it
  // caught.
  await expect(running).rejects.toBeUndefined()
  expect(root.loaded).toBe(false)

  useDownloadStore().SET_LOADER_DL_STATUS(true)
  await expect(simpleDownload(file)).rejects.toThrow()
  expect(root.loaded).toBe(false)
})

it('a transfer that a restart cut off waits with what it had', () => {
  const saved = { start: 100, progress: 300, total: 900 }
  // The empty entry is dropped, 10 turns into 11, and 12 stays; the byte counts are kept.
  localStorage.setItem(
    'downloadInfo',
    JSON.stringify({ b: { ...saved, status: 10 }, gone: null, a: { ...saved, status: 12 } }),
  )
  const store = useDownloadStore()
  getDBDownloadInfo()
  expect(store.downloadListInfo).toEqual({ b: { ...saved, status: 11 }, a: { ...saved, status: 12 } })

  // Progress counts from where the running transfer began: 100 + 450 = 550. The second load finds
  // a filled list and leaves it alone.
  store.UPDATE_DOWNLOAD_PROGRESS({ key: 'b', progress: 450 })
  getDBDownloadInfo()
  expect(store.downloadListInfo.b).toMatchObject({ progress: 550, status: 10 })
  expect(JSON.parse(localStorage.getItem('downloadInfo')!).b.progress).toBe(550)
})
