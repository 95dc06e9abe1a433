import { sendOfflineStudy } from '@/api/offline'
import type { Member } from '@/api/settings'
import {
  selectAllOffcsInfo,
  selectOffcsInfo,
  settleOffcsInfo,
  type OfflineCourseRecord,
} from './offlineCourses'

/** Offline study time reaches the backend by two roads. They take turns, so that no second travels twice. */
let lastTurn: Promise<unknown> = Promise.resolve()

function inTurn<T>(send: () => Promise<T>): Promise<T> {
  const turn = lastTurn.then(send)
  lastTurn = turn.catch(() => undefined)
  return turn
}

/** Sends all that the learner studied without a network. What the backend doesn't take stays for the next time. */
export function uploadOfflineStudy(user: Member): Promise<void> {
  return inTurn(async () => {
    const records = selectAllOffcsInfo(user.id)
    if (!records.length) return
    await sendOfflineStudy(records.map(asStudy), user.organization.id)
    settleOffcsInfo(records)
  })
}

/**
 * For a section that is opened with a network: `send` books the time that was studied without one, on a study log
 * that begins at the record's `createTime`. Only when `send` has succeeded is the time taken off the phone.
 * Tells whether there was any.
 */
export function handOverOfflineTime(
  sectionId: string,
  userId: string,
  send: (record: OfflineCourseRecord) => Promise<unknown>,
): Promise<boolean> {
  return inTurn(async () => {
    const record = selectOffcsInfo({ id: sectionId }, userId)
    if (!record?.studyTime) return false
    await send(record)
    settleOffcsInfo([record])
    return true
  })
}

const asStudy = (record: OfflineCourseRecord) => ({
  courseId: record.courseId,
  sectionId: record.id,
  studyTime: record.studyTime,
  resourcesTime: record.resourceTotalTime,
  lessonLocation: record.lessonLocation,
  createTime: record.createTime,
})
