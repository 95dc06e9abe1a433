import { sendOfflineStudy } from '@/api/download'
import { commitDocProgress, commitVideoProgress, startStudyLog, type SectionProgress } from '@/api/course'
import { expectMarks, noteArrival } from '@/commons/arrivals'
import { isCut, isFinalRefusal, isRefusal } from '@/commons/failure'
import { ownId, root } from '@/commons/root'
import { roughly } from '@/commons/time/wait'
import {
  aloneOnes,
  dropBooked,
  selectAllOffcsInfo,
  selectOffcsInfo,
  settleOffcsInfo,
  splitBatch,
  takeBatch,
  type OfflineCourseRecord,
} from './offlineCourses'
import { commitsOf, dropCommit, keepCommit, lastWord, noteTold, type StudyCommit } from './studyCommits'
import { fetchProgress, unsentPlaces } from './studyPlaces'

/*
 * The way of study time to the platform. Time that has a log travels as a commit, which holds the whole time of the
 * log and may arrive twice. Time that never had one travels as an offline record, known again by its `createTime`.
 */

const untilRepetition = 30_000

/** Whoever is called about missing time looks for this. */
export function noteRefusal(failure: unknown): void {
  console.warn('The platform has refused study time.', failure)
}

/** Waits on the phone from now on, until the platform has said yes or no. Rejects when it hasn't said yes yet. */
export async function deliver(commit: StudyCommit): Promise<void> {
  keepCommit(commit)
  const sentAt = Date.now()
  try {
    await send(commit).catch((failure: unknown) => {
      // A phone often loses the first word on a connection that has rested. Where it has slept since, the learner may have
      // gone on elsewhere: the next delivery looks first.
      const isFresh = Date.now() - sentAt < untilRepetition
      return isCut(failure) && isFresh ? send(commit) : Promise.reject(failure)
    })
  } catch (failure) {
    deliverLater()
    throw failure
  }
}

/** Sends all that waits for the learner who is signed in. What the platform doesn't take stays for the next time. */
export function deliverWaiting(): Promise<void> {
  return inTurn(async () => {
    const user = root.global.currentUser
    if (!user) return
    const countWaiting = (): number => commitsOf(user.id).length + selectAllOffcsInfo(user.id).length
    const waiting = countWaiting()
    try {
      const mayGo = await heedOtherDevices(user.id)
      const commits = commitsOf(user.id).filter(mayGo)
      await allSent([...commits.map(send), upload(user.id, user.organization.id, mayGo)])
    } catch (failure) {
      console.warn('Study time waits for the next delivery.', String(failure))
      deliverLater()
    }
    if (countWaiting() >= waiting) return
    noteArrival()
    // The path or class behind a course marks it a moment later.
    expectMarks()
  })
}

/** Rejects, once all have had their answer, with the first failure after which time still waits. */
async function allSent(sent: Promise<void>[]): Promise<void> {
  for (const answer of await Promise.allSettled(sent))
    if (answer.status === 'rejected' && !isFinalRefusal(answer.reason)) throw answer.reason
}

type MayGo = (waiting: { courseId: string }) => boolean

/** After so many looks in vain, the time counts more than the place: it must not wait for ever. */
const mostLooks = 10
/** By course. */
const looksInVain = new Map<string, number>()

/**
 * What waits may be older than what the learner has studied elsewhere since: the look itself notes those places. Tells
 * whose time may go. That of a course whose places can't be read now waits, and holds up no other.
 */
async function heedOtherDevices(userId: string): Promise<MayGo> {
  const unsent = unsentPlaces(userId)
  const courses = new Set(unsent.map(({ courseId }) => courseId).filter(Boolean))
  const unread = new Set<string>()
  const look = async (courseId: string): Promise<void> => {
    const sections = unsent.filter((section) => section.courseId === courseId)
    try {
      await fetchProgress(
        courseId,
        sections.map(({ resourceId }) => resourceId),
      )
      looksInVain.delete(courseId)
    } catch (failure) {
      const looks = (looksInVain.get(courseId) ?? 0) + 1
      looksInVain.set(courseId, looks)
      // The time counts, also where the platform tells no places.
      if (isRefusal(failure) || looks >= mostLooks) return
      console.warn(`The study time of course ${courseId} waits for the next delivery.`, String(failure))
      unread.add(courseId)
      deliverLater()
    }
  }
  await Promise.all([...courses].map(look))
  return ({ courseId }) => !unread.has(courseId)
}

let repetition: ReturnType<typeof setTimeout> | undefined

/** For time that waits although the phone has a network. */
export function deliverLater(): void {
  repetition ??= setTimeout(() => {
    repetition = undefined
    // The return of the network starts a delivery of its own.
    if (root.isConnectNetwork) void deliverWaiting()
  }, roughly(untilRepetition))
}

/**
 * For a section that is opened with a network. What was studied in it without one gets a log, dated to that study, and
 * is a commit like any other from then on.
 */
export async function bookOfflineTime(
  sectionId: string,
  userId: string,
  commitOf: (record: OfflineCourseRecord, logId: string) => StudyCommit,
): Promise<void> {
  if (!selectOffcsInfo({ id: sectionId }, userId)?.studyTime) return
  const commit = await inTurn(async () => {
    const record = selectOffcsInfo({ id: sectionId }, userId)
    if (!record?.studyTime || !isSignedIn(userId)) return undefined
    const logId = await startStudyLog(sectionId, record.createTime)
    if (!logId) throw new Error(`No log for the offline study of section ${sectionId}`)
    const booked = commitOf(record, logId)
    settleOffcsInfo(record)
    keepCommit(booked)
    return booked
  })
  if (commit) deliver(commit).catch(console.warn)
}

let hearProgress: (progress: SectionProgress) => void = () => undefined

/** The platform answers a commit with the section's progress, however late. */
export function onProgress(listener: (progress: SectionProgress) => void): void {
  hearProgress = listener
}

async function send(commit: StudyCommit): Promise<void> {
  try {
    const progress = await tell(commit)
    dropCommit(commit)
    if (progress?.resourceId) hearProgress(progress)
  } catch (failure) {
    if (isFinalRefusal(failure)) {
      noteRefusal(failure)
      dropCommit(commit)
    }
    throw failure
  }
}

/** The place of this time comes first, whatever follows: it may be the end, without which a film isn't done. */
async function tell(commit: StudyCommit): Promise<SectionProgress | null> {
  const post = commit.kind === 'video' ? commitVideoProgress : commitDocProgress
  let told = commit.commit
  for (;;) {
    if (!isSignedIn(commit.userId)) throw new Error('The commit waits for its learner.')
    const progress = await post(told, { outlivesPage: true })
    noteTold(commit, told.lessonLocation)
    const last = lastWord(commit)
    if (!last || (last.lessonLocation === told.lessonLocation && last.studyTime <= told.studyTime))
      return progress
    told = last
  }
}

async function upload(userId: string, organizationId: string, mayGo: MayGo): Promise<void> {
  for (let batch = takeBatch(userId, mayGo); batch.length; batch = takeBatch(userId, mayGo)) {
    if (await book(batch, organizationId)) dropBooked(batch)
    else splitBatch(batch)
  }
  for (const record of aloneOnes(userId).filter(mayGo)) {
    if (await book([record], organizationId)) dropBooked([record])
  }
}

/** False: the platform has refused it. */
async function book(records: OfflineCourseRecord[], organizationId: string): Promise<boolean> {
  if (!records.every(({ userId }) => isSignedIn(userId))) throw new Error('The time waits for its learner.')
  const study = records.map((record) => ({
    courseId: record.courseId,
    sectionId: record.id,
    studyTime: record.studyTime,
    resourcesTime: record.resourceTotalTime,
    lessonLocation: record.lessonLocation,
    createTime: record.createTime,
  }))
  try {
    await sendOfflineStudy(study, organizationId)
    for (const record of records) noteTold(record, record.lessonLocation)
    return true
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    noteRefusal(failure)
    return false
  }
}

/** Requests go out in the name of whoever is signed in. */
function isSignedIn(userId: string): boolean {
  return ownId() === userId
}

let lastTurn: Promise<unknown> = Promise.resolve()

/** Offline records must not travel twice at a time: all tabs take turns, where the browser has locks. */
function inTurn<T>(task: () => Promise<T>): Promise<T> {
  if (navigator.locks) return navigator.locks.request('study-time', task) as Promise<T>
  const turn = lastTurn.then(task)
  lastTurn = turn.catch(() => undefined)
  return turn
}
