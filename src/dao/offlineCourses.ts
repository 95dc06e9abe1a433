import { startPlugin } from '@/commons/plugin'
import { readJson, writeJson } from '@/commons/storage'

/** What a learner studied of one course section without a network. The native pages read these records, too. */
export type OfflineCourseRecord = {
  /** Id of the section: with `userId` it identifies the record. */
  id: string
  courseId: string
  resourceId: string
  userId: string
  /** Second reached in a video or audio file; "0" for documents. */
  lessonLocation: '0' | number
  /** Length of the video or audio file in seconds. */
  resourceTotalTime: number
  /** Seconds that the backend doesn't have yet. */
  studyTime: number
  /** When the page was opened that first added time: milliseconds, 0 before. */
  createTime: number
}

type Key = { id: string }
type NewRecord = Key & Pick<OfflineCourseRecord, 'courseId' | 'resourceId'> & Partial<Progress>
type Progress = Pick<OfflineCourseRecord, 'lessonLocation' | 'resourceTotalTime' | 'studyTime' | 'createTime'>

/** One list for everybody who signs in on this phone. */
const storageKey = 'app.common.offcsdao'

export function selectAllOffcsInfo(userId: string): OfflineCourseRecord[] {
  return allRecords().filter((record) => record.userId === userId)
}

export function selectOffcsInfo(key: Key, userId: string): OfflineCourseRecord | undefined {
  return allRecords().find(isRecordOf(key, userId))
}

/** Begins the record of a section; one that exists goes on. */
export function insertOffcsInfo(record: NewRecord, userId: string): void {
  if (selectOffcsInfo(record, userId)) return
  const { id, courseId, resourceId } = record
  save([...allRecords(), { id, courseId, resourceId, userId, ...progressOf(record) }])
}

/** Adds `studyTime` seconds and notes the position. Time of a section without a record isn't kept. */
export function addStudyTime(change: Key & Partial<Progress>, userId: string): void {
  const isChanged = isRecordOf(change, userId)
  if (!allRecords().some(isChanged)) return
  const { lessonLocation, resourceTotalTime, studyTime, createTime } = progressOf(change)
  save(
    allRecords().map((record) =>
      isChanged(record)
        ? {
            ...record,
            lessonLocation,
            resourceTotalTime,
            studyTime: record.studyTime + studyTime,
            createTime: record.createTime || createTime,
          }
        : record,
    ),
  )
}

/** For a section whose download is deleted. Time that the backend doesn't have yet stays until it is sent. */
export function deleteOffcsInfo(key: Key, userId: string): void {
  const isDeleted = isRecordOf(key, userId)
  save(allRecords().filter((record) => !isDeleted(record) || record.studyTime > 0))
}

/**
 * Takes off what the backend has accepted. What was added since it was sent stays, as a study that began later: the
 * backend knows a record by its `createTime`.
 */
export function settleOffcsInfo(sent: OfflineCourseRecord[]): void {
  const remaining = allRecords().flatMap((record) => {
    const accepted = sent.find(isRecordOf(record, record.userId))
    if (!accepted) return record
    const studyTime = record.studyTime - accepted.studyTime
    if (studyTime > 0) {
      return { ...record, studyTime, createTime: record.createTime + accepted.studyTime * 1000 }
    }
    return openRecords.has(nameOf(record, record.userId)) ? { ...record, studyTime: 0, createTime: 0 } : []
  })
  save(remaining)
}

const openRecords = new Set<string>()

/**
 * The offline study page calls this while a section is open there: its record then stays when its time is sent,
 * ready for the time that follows. Returns what ends it.
 */
export function holdOffcsInfo(key: Key, userId: string): () => void {
  openRecords.add(nameOf(key, userId))
  return () => void openRecords.delete(nameOf(key, userId))
}

const nameOf = (key: Key, userId: string): string => `${key.id} ${userId}`

/** Section ids come as numbers, too. */
const isRecordOf =
  (key: Key, userId: string) =>
  (record: OfflineCourseRecord): boolean =>
    String(record.id) === String(key.id) && record.userId === userId

function progressOf(given: Partial<Progress>): Progress {
  return {
    lessonLocation: given.lessonLocation || '0',
    resourceTotalTime: given.resourceTotalTime || 0,
    studyTime: given.studyTime || 0,
    createTime: given.createTime || 0,
  }
}

function allRecords(): OfflineCourseRecord[] {
  const stored = readJson<OfflineCourseRecord[]>(storageKey)
  return Array.isArray(stored) ? stored : []
}

function save(records: OfflineCourseRecord[]): void {
  writeJson(storageKey, records)
  startPlugin('storageSaveNativeCache')
}
