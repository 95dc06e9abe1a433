import { keptList } from './keptList'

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
  /** Where the platform may have had the learner at that time. */
  placesBefore?: number[]
  /**
   * This record is on its way, and its time stays as it was sent until the platform has answered. What is studied
   * meanwhile gets a record of its own.
   */
  isSent?: true
  /** The platform has refused the batch that this record was in: it goes alone now, and holds up no other. */
  isAlone?: true
}

type Key = { id: string }
type NewRecord = Key & Pick<OfflineCourseRecord, 'courseId' | 'resourceId'> & Partial<Progress>
type Progress = Pick<
  OfflineCourseRecord,
  'lessonLocation' | 'resourceTotalTime' | 'studyTime' | 'createTime' | 'placesBefore'
>

/** One list for everybody who signs in on this phone. */
const { all: allRecords, save } = keptList<OfflineCourseRecord>('app.common.offcsdao')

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

/**
 * Adds `studyTime` seconds and notes the position. Who has watched a film to its end and looks into it again is still at
 * the end: else it would never count as finished. Time of a section without a record isn't kept.
 */
export function addStudyTime(change: Key & Partial<Progress>, userId: string): void {
  const isChanged = isRecordOf(change, userId)
  if (!allRecords().some(isChanged)) return
  const { lessonLocation, resourceTotalTime, studyTime, createTime, placesBefore } = progressOf(change)
  save(
    allRecords().map((record) =>
      isChanged(record)
        ? {
            ...record,
            lessonLocation: placeAfter({ ...record, resourceTotalTime }, lessonLocation),
            resourceTotalTime,
            studyTime: record.studyTime + studyTime,
            createTime: record.createTime || createTime,
            placesBefore: record.studyTime ? record.placesBefore : placesBefore,
          }
        : record,
    ),
  )
}

/** The learner has gone on with a network: what still waits of the section must not take them back. */
export function moveOffcsInfo(resourceId: string, lessonLocation: number, userId: string): void {
  const isMoved = (record: OfflineCourseRecord): boolean =>
    record.resourceId === resourceId && record.userId === userId && record.studyTime > 0
  if (!allRecords().some(isMoved)) return
  save(
    allRecords().map((record) =>
      isMoved(record) ? { ...record, lessonLocation: placeAfter(record, lessonLocation) } : record,
    ),
  )
}

/**
 * For a section whose download is deleted. A record with time that the platform doesn't have yet stays until it is
 * sent.
 */
export function deleteOffcsInfo(key: Key, userId: string): void {
  const isDeleted = isRecordOf(key, userId)
  save(allRecords().filter((record) => !isDeleted(record) || record.studyTime > 0))
}

/**
 * The time of this record stands in a log now. What was added since the record was read goes on as a record that began
 * later.
 */
export function settleOffcsInfo({ id, userId, studyTime, createTime }: OfflineCourseRecord): void {
  const isSettled = isRecordOf({ id }, userId)
  save(
    allRecords().flatMap((record) => {
      if (!isSettled(record)) return record
      const rest = record.studyTime - studyTime
      return rest > 0 ? { ...record, studyTime: rest, createTime: createTime + studyTime * 1000 } : []
    }),
  )
}

/**
 * What is to be sent now, of the courses whose time may go. After a lost answer that is the same as before, for the
 * platform knows a repetition by its section and `createTime`.
 */
export function takeBatch(
  userId: string,
  mayGo: (record: OfflineCourseRecord) => boolean,
): OfflineCourseRecord[] {
  const isNext = (record: OfflineCourseRecord): boolean =>
    record.userId === userId && !record.isAlone && mayGo(record)
  const batch = (): OfflineCourseRecord[] => allRecords().filter((record) => record.isSent && isNext(record))
  if (!batch().length) save(allRecords().map((record) => (isNext(record) ? asSent(record) : record)))
  return batch()
}

/** Its answer may be lost: the platform may have the learner where this record says, though it moves on meanwhile. */
function asSent(record: OfflineCourseRecord): OfflineCourseRecord {
  const { placesBefore = [], lessonLocation } = record
  return { ...record, isSent: true, placesBefore: [...placesBefore, Number(lessonLocation)] }
}

/** The platform has refused a batch, perhaps for one record only: from now on, each of them goes alone. */
export function splitBatch(batch: OfflineCourseRecord[]): void {
  const isRefused = isAmong(batch)
  save(allRecords().map((record) => (isRefused(record) ? { ...record, isAlone: true } : record)))
}

export function aloneOnes(userId: string): OfflineCourseRecord[] {
  return selectAllOffcsInfo(userId).filter(({ isAlone }) => isAlone)
}

/** The platform has booked them. */
export function dropBooked(booked: OfflineCourseRecord[]): void {
  const isBooked = isAmong(booked)
  save(allRecords().filter((record) => !isBooked(record)))
}

const isAmong =
  (sent: OfflineCourseRecord[]) =>
  (record: OfflineCourseRecord): boolean =>
    !!record.isSent &&
    sent.some(
      ({ id, userId, createTime, isAlone }) =>
        record.id === id &&
        record.userId === userId &&
        record.createTime === createTime &&
        record.isAlone === isAlone,
    )

/** Section ids come as numbers, too. */
const isRecordOf =
  (key: Key, userId: string) =>
  (record: OfflineCourseRecord): boolean =>
    !record.isSent && String(record.id) === String(key.id) && record.userId === userId

type Location = OfflineCourseRecord['lessonLocation']

/** From here on, the platform takes a film for watched to its end, unless the firm says otherwise. */
const finishedPart = 0.9

function placeAfter(record: OfflineCourseRecord, next: Location): Location {
  const before = record.lessonLocation
  const length = record.resourceTotalTime
  const hasSeenEnd = !!length && Number(before) >= length * finishedPart
  return hasSeenEnd && Number(before) > Number(next) ? before : next
}

function progressOf(given: Partial<Progress>): Progress {
  return {
    lessonLocation: given.lessonLocation || '0',
    resourceTotalTime: given.resourceTotalTime || 0,
    studyTime: given.studyTime || 0,
    createTime: given.createTime || 0,
    placesBefore: given.placesBefore,
  }
}
