import { defineStore } from 'pinia'
import { startPlugin } from '@/commons/plugin'
import { transferState } from '@/commons/plugin/transferState'
import { settings } from '@/commons/settings'
import { writeJson } from '@/commons/storage'

const { doing, waiting, dbTag } = settings().dl

/** A file that is on the phone, or on its way there, so that it opens without a network. */
export type DownloadRecord = {
  /** Who asked for the file. */
  userId: string
  type: 'course' | 'knowledge' | 'subject'
  /** The user's id, directly followed by the id of the course, knowledge item or subject. */
  parentId: string
  /** Id of the section, the knowledge item's resource or the attachment. */
  childId: string
  childName: string
  /** Where the file is fetched from. */
  url: string
  extention: string
  /** Size of the whole file in bytes. */
  total: number
  /** Bytes on the phone. */
  progress: number
  /** Byte at which the running or next transfer begins. */
  start: number
  /** 10 under way, 11 waiting, 12 complete. */
  status: 10 | 11 | 12
  resourceId: string
  /** Of a course section: the course's name and cover, and the section's place in it. */
  parentName?: string
  cover?: string
  index?: number
}

/** By key, in the order in which the downloads were asked for. */
export type DownloadList = Record<string, DownloadRecord>

type DownloadState = {
  /** One list for everybody who signs in on this phone: screens show the records of their learner. */
  downloadListInfo: DownloadList
}

/** While a file arrives, the list is saved this often: a restart then repeats no more than that. */
const saveEveryMilliseconds = 1000
let savedAt = 0

export const useDownloadStore = defineStore('download', {
  state: (): DownloadState => ({ downloadListInfo: {} }),
  getters: {
    downLoadingStatus: (): boolean => transferState.isRunning,
  },
  actions: {
    /** Takes up the saved list. No transfer survives a restart: what was under way waits to be resumed. */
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
    SET_LOADER_DL_STATUS(isRunning: boolean): void {
      transferState.isRunning = isRunning
    },
    /** `progress` bytes have arrived in the running transfer. */
    UPDATE_DOWNLOAD_PROGRESS({ key, progress }: { key: string; progress: number }): void {
      const record = this.downloadListInfo[key]
      if (!record) return
      record.progress = record.start + progress
      record.status = doing
      if (Date.now() - savedAt >= saveEveryMilliseconds) persisnceDownloadInfo(this.downloadListInfo)
    },
  },
})

/** The name under which the list holds a record. */
export function downloadKey({
  type,
  parentId,
  childId,
}: Pick<DownloadRecord, 'type' | 'parentId' | 'childId'>): string {
  return type + parentId + childId
}

function persisnceDownloadInfo(list: DownloadList): void {
  savedAt = Date.now()
  writeJson(dbTag, list)
  startPlugin('storageSaveNativeCache')
}
