import { defineStore } from 'pinia'
import { shallowReactive, toRaw } from 'vue'
import { getLocalBackendUrl } from '@/commons/address/platformAddress'
import { hasShell, startPlugin } from '@/commons/plugin'
import { ownId, root } from '@/commons/root'
import { settings } from '@/commons/settings'
import { readJson, writeJson } from '@/commons/storage'
import { UnderWay } from '@/commons/underWay'
import { deleteOffcsInfo } from '@/dao/offlineCourses'
import { DownloadQueue, type Halt } from './downloadQueue'
import {
  doing,
  downloadKey,
  fileNameOf,
  finish,
  getDownloadPath,
  parentIdOf,
  waiting,
  type DownloadList,
  type DownloadRecord,
  type NewDownload,
} from './downloadRecord'
import { fileToKeep } from './fileToKeep'
import { askAboutMobileData } from './mobileData'
import { sizeAt } from './phoneFiles'
import { freeBytes, phoneIsFull } from './phoneSpace'

const { dbTag } = settings().dl

type DownloadState = {
  /** One list for everybody who signs in on this phone: screens show the records of their learner. */
  downloadListInfo: DownloadList
  /** Paused or failed since the app started, by key: the queue passes them by. */
  halted: Record<string, Halt>
  /** Key of the download that was completed last, until another one begins. */
  curTaskID: string
  /** The download that failed last; a record of its own each time. */
  failedkey: { key: string } | null
}

/** Screens follow a running transfer this often; a restart repeats no more than what came since the last save. */
const showEveryMilliseconds = 500
const saveEveryMilliseconds = 5000
let shownAt = 0
let savedAt = 0

/** Nobody is asked twice about a file while their first tap is still being answered. */
const beingListed = new UnderWay<boolean>()

export const useDownloadStore = defineStore('download', {
  state: (): DownloadState => ({ downloadListInfo: {}, halted: {}, curTaskID: '', failedkey: null }),
  actions: {
    /** Fills the list from the phone. A list that is filled already is the newer one, and stays. */
    getDBDownloadInfo(): void {
      if (Object.keys(this.downloadListInfo).length) return
      this.GET_DB_INFO(readJson<DownloadList>(dbTag))
      void measureParts(this.downloadListInfo)
    },
    /** No transfer survives a restart: what was under way waits to be resumed. */
    GET_DB_INFO(saved: DownloadList | null): void {
      if (!saved) return
      const records = Object.entries(saved).filter(([, record]) => record)
      this.downloadListInfo = Object.fromEntries(
        records.map(([key, record]) => [
          key,
          record.status === doing ? { ...record, status: waiting } : record,
        ]),
      )
    },
    /** `progress` bytes have arrived in the running transfer. Phones tell it up to a hundred times a second. */
    UPDATE_DOWNLOAD_PROGRESS({ key, progress }: { key: string; progress: number }): void {
      const now = Date.now()
      const record = this.downloadListInfo[key]
      if (!record || now - shownAt < showEveryMilliseconds) return
      shownAt = now
      record.progress = record.start + progress
      if (now - savedAt >= saveEveryMilliseconds) persisnceDownloadInfo(this.downloadListInfo)
    },
    UPDATE_DOWNLOAD_STATUS({ key, ...news }: { key: string } & Partial<DownloadRecord>): void {
      const record = this.downloadListInfo[key]
      if (!record) return
      Object.assign(record, news)
      if (news.status === finish) this.curTaskID = key
      else if (this.curTaskID === key) this.curTaskID = ''
      persisnceDownloadInfo(this.downloadListInfo)
    },
    DOWN_LOAD_FAILED(failed: { key: string }): void {
      this.failedkey = failed
    },

    /**
     * Puts a file on the list and fetches it as soon as its turn comes. False: nothing was listed, because the learner
     * doesn't want to use mobile data. A file that is on the list already stands there once; chosen again, it goes on
     * where it was halted.
     */
    async startDownload(
      file: NewDownload,
      {
        mobileData = 'ask',
        pay,
      }: {
        /** `agreed`: the learner was asked before. `wait`: without Wi-Fi the file waits for it. */
        mobileData?: 'ask' | 'agreed' | 'wait'
        /** Done before the file is listed, once nothing else stands in its way. When it fails, nothing is listed. */
        pay?: () => Promise<unknown>
      } = {},
    ): Promise<boolean> {
      const userId = ownId()
      if (!hasShell() || !userId) return false
      this.getDBDownloadInfo()
      const { itemId, ...facts } = file
      const record: DownloadRecord = {
        ...facts,
        userId,
        parentId: parentIdOf(userId, itemId),
        url: nearestAddress(file.url),
        progress: 0,
        start: 0,
        status: waiting,
      }
      const key = downloadKey(record)
      const listed = this.downloadListInfo[key]
      // Earlier releases listed files without it, and their addresses end.
      if (listed && !listed.fileId) Object.assign(listed, { fileId: file.fileId, isCloud: file.isCloud })
      const isStuck = !!this.halted[key] || queue.waitsFor(key) === 'learner'
      if (listed && listed.status !== finish && isStuck && mobileData !== 'ask') {
        queue.resume(key, mobileData === 'agreed')
      }
      if (listed) return true
      const list = async (): Promise<boolean> => {
        const answer = mobileData === 'ask' ? await askAboutMobileData() : mobileData
        // The learner may have signed out over the question.
        if (answer === 'declined' || ownId() !== userId) return false
        if (pay) {
          if ((await freeBytes()) < file.total) throw phoneIsFull()
          await pay()
        }
        this.downloadListInfo[key] = { ...record, fileName: ownFileName(record, this.downloadListInfo) }
        persisnceDownloadInfo(this.downloadListInfo)
        queue.resume(key, answer === 'agreed')
        return true
      }
      return beingListed.join(key, list)
    },
    /** "declined": the learner doesn't want to use mobile data. "waits": another file is on its way. */
    async resumeDownload(key: string): Promise<'runs' | 'waits' | 'declined'> {
      const answer = queue.mayFetch(key) ? 'unasked' : await askAboutMobileData()
      if (answer === 'declined') return answer
      const halt = this.halted[key]
      // The learner has gone on after "pause all", or made room.
      if (halt === 'pausedWithAll' || halt === 'full') {
        for (const other in this.halted) if (this.halted[other] === halt) delete this.halted[other]
      }
      return queue.resume(key, answer === 'agreed') ? 'runs' : 'waits'
    },
    pauseDownload(key: string): Promise<void> {
      return queue.pause(key)
    },
    /** False: nothing was under way. */
    async pauseAllDownload(): Promise<boolean> {
      const isUnderWay = !!queue.runningKey
      const userId = ownId()
      const unfinished = Object.keys(this.downloadListInfo).filter((key) => {
        const record = this.downloadListInfo[key]!
        return record.userId === userId && record.status !== finish && !this.halted[key]
      })
      await Promise.all(unfinished.map((key) => queue.pause(key, 'pausedWithAll')))
      return isUnderWay
    },
    /**
     * Asks where a file can be had now. It keeps its name on the phone, where a part of it may lie. Without an answer, the
     * address of the last time has to do.
     */
    async renewAddress(record: DownloadRecord): Promise<void> {
      if (!record.fileId) return
      const file = await fileToKeep(record.fileId, record.isCloud).catch(console.warn)
      if (!file) return
      const url = nearestAddress(file.url)
      if (fileNameOf(url) !== fileNameOf(record.url)) record.fileName ??= fileNameOf(record.url)
      record.url = url
    },
    /** Where a complete download lies. One whose file has gone behind the app's back waits to be fetched again. */
    async findFile(key: string): Promise<string | null> {
      const record = this.downloadListInfo[key]
      if (record?.status !== finish) return null
      const path = getDownloadPath(record)
      const size = await sizeAt(path)
      if (size && size === record.total) return path
      this.UPDATE_DOWNLOAD_STATUS({ key, status: waiting, start: 0, progress: 0 })
      return null
    },
    /** The learner's second in a film or sound, wherever it was studied. */
    keepPlace(sectionId: string, place: number | undefined): void {
      const userId = ownId()
      const isMeant = (record: DownloadRecord): boolean =>
        record.type === 'course' && record.userId === userId && record.childId === sectionId
      const record = Object.values(this.downloadListInfo).find(isMeant)
      if (!record || record.place === place) return
      record.place = place
      persisnceDownloadInfo(this.downloadListInfo)
    },
    /** Takes downloads off the phone, and what is still to come of their courses. */
    async REMOVE_ALL_INFO(keys: string[]): Promise<void> {
      const list = this.downloadListInfo
      const chosen = keys.flatMap((key) => list[key] ?? [])
      const courses = new Set(chosen.filter(({ type }) => type === 'course').map(({ parentId }) => parentId))
      const removed = Object.entries(list).filter(
        ([key, { type, parentId, status }]) =>
          keys.includes(key) || (type === 'course' && status !== finish && courses.has(parentId)),
      )
      for (const [key] of removed) {
        delete list[key]
        delete this.halted[key]
      }
      // The same file may belong to two courses.
      const kept = new Set(Object.values(list).map(getDownloadPath))
      const paths = removed.map(([, record]) => getDownloadPath(record)).filter((path) => !kept.has(path))
      await queue.remove(
        removed.map(([key]) => key),
        paths,
      )
      for (const [, { type, childId, userId }] of removed) {
        if (type === 'course') deleteOffcsInfo({ id: childId }, userId)
      }
      // Only now: a file that outlives a crash can still be found and deleted.
      if (this.downloadListInfo === list) persisnceDownloadInfo(list)
    },
  },
})

/** Screens see what it does. */
export const queue = shallowReactive(new DownloadQueue(useDownloadStore))

/** More may have arrived than was saved of a running transfer. */
async function measureParts(list: DownloadList): Promise<void> {
  for (const record of Object.values(list)) {
    if (record.status === finish) continue
    const size = await sizeAt(getDownloadPath(record))
    if (record.status === waiting) record.progress = size
  }
}

function persisnceDownloadInfo(list: DownloadList): void {
  savedAt = Date.now()
  writeJson(dbTag, toRaw(list))
  startPlugin('storageSaveNativeCache')
}

/** Films and sounds come from the server next to the learner, where the firm has one. */
function nearestAddress(url: string): string {
  const { cdnPreviewAddress } = root.global
  const platform = getLocalBackendUrl().replace(/\/$/, '')
  if (!cdnPreviewAddress || !platform || !/\.mp[34]/.test(url) || !url.startsWith(`${platform}/`)) return url
  return cdnPreviewAddress.replace(/\/$/, '') + url.slice(platform.length)
}

/** Two addresses may end in the same name: the second file gets one of its own. */
function ownFileName(record: DownloadRecord, list: DownloadList): string | undefined {
  const path = getDownloadPath(record)
  const isTaken = Object.values(list).some(
    (other) => other.url !== record.url && getDownloadPath(other) === path,
  )
  return isTaken ? `${record.childId}_${fileNameOf(record.url)}` : undefined
}
