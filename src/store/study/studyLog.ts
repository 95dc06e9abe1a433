import { isAxiosError } from 'axios'
import {
  commitDocProgress,
  commitVideoProgress,
  sectionTypes,
  startStudyLog,
  type ProgressCommit,
  type Section,
} from '@/api/study'
import { isAndroid, isBrowser } from '@/commons/env'
import { isOffline } from '@/commons/failure'
import { root } from '@/commons/root'
import {
  addStudyTime,
  insertOffcsInfo,
  selectOffcsInfo,
  type OfflineCourseRecord,
} from '@/dao/offlineCourses'
import { handOverOfflineTime } from '@/dao/offlineUpload'
import { useCourseStore } from './course'
import { useStudyStore } from './study'

export type StudiedSection = Pick<
  Section,
  'id' | 'resourceId' | 'sectionType' | 'lessonLocation' | 'courseId'
>

/** Where the learner is: second of a video or audio and its length, or page of a document. */
export type Place = { lessonLocation?: number; resourceTotalTime?: number }

type Commit = Omit<ProgressCommit, 'accessWay'>

export function isMedia({ sectionType }: Pick<Section, 'sectionType'>): boolean {
  const { mp3, mp4, onlineVideo } = sectionTypes
  return ([mp3, mp4, onlineVideo] as number[]).includes(sectionType)
}

/**
 * One stretch of study, from the moment a section is opened or taken up again to its last commit. It owns the
 * platform's log and the seconds that belong there: a late answer can't mix them with those of another stretch.
 */
export class StudyLog {
  private readonly startedAt = Date.now()
  private readonly courseId: string
  private readonly userId = root.global.currentUser?.id ?? ''
  private readonly organizationId = root.global.currentUser?.organization.id
  private milliseconds = 0
  private countedUntil = 0
  /** Seconds that the platform has. */
  private acceptedSeconds = 0
  private underWay: Promise<unknown> = Promise.resolve()
  private readonly id: Promise<string>
  /** The platform opened no log. */
  hasFailed = false

  constructor(
    private readonly section: StudiedSection,
    private readonly onFailure: () => void,
  ) {
    this.courseId = section.courseId ?? useStudyStore().courseInfo?.id ?? ''
    this.id = this.open()
    this.id.catch((failure: unknown) => {
      this.hasFailed = true
      this.tell(failure)
    })
  }

  get seconds(): number {
    return Math.floor(this.milliseconds / 1000)
  }

  /**
   * Counts the time since the last call by the clock. False: the gap was longer than `longestGap` milliseconds (the
   * phone slept, the film stalled) and doesn't count.
   */
  count(longestGap: number): boolean {
    const now = Date.now()
    const gap = this.countedUntil ? now - this.countedUntil : 0
    this.countedUntil = now
    if (gap < 0 || gap >= longestGap) return false
    this.milliseconds += gap
    return true
  }

  /** The next call of `count` begins anew. */
  rest(): void {
    this.countedUntil = 0
  }

  /** Tells the platform how far the learner is. It ends when the answer is there, whatever it says. */
  async commit(place: Place, isLast = false): Promise<void> {
    const seconds = this.seconds
    const before = this.underWay
    const sending = this.send(seconds, place, isLast)
    this.underWay = sending.catch(() => undefined)
    try {
      await sending
      this.acceptedSeconds = Math.max(this.acceptedSeconds, seconds)
    } catch (failure) {
      if (!isLast) return isMedia(this.section) ? this.tell(failure) : undefined
      await before
      if (!isRefusal(failure)) this.keepOnPhone(seconds - this.acceptedSeconds, place)
    }
  }

  /** Ends the log without a word to the platform, which would take the time since the last commit for study. */
  breakOff(place: Place): void {
    this.keepOnPhone(this.seconds - this.acceptedSeconds, place)
  }

  private async open(): Promise<string> {
    const study = useStudyStore()
    if (study.courseInfo?.id === this.courseId) await study.registerStudy()
    this.expectSameLearner()
    await this.handOverOfflineTime()
    return startStudyLog(this.section.id)
  }

  /** What was studied of this section without a network gets a log of its own, dated to that time. */
  private async handOverOfflineTime(): Promise<void> {
    const { id } = this.section
    if (!selectOffcsInfo({ id }, this.userId)?.studyTime) return
    try {
      await handOverOfflineTime(id, this.userId, async (record) => {
        const logId = await startStudyLog(id, record.createTime)
        await this.postForSure({ logId, studyTime: record.studyTime, ...this.placeOf(record) })
      })
    } catch (failure) {
      // The record is still on the phone, for the next time.
      console.warn(String(failure))
    }
  }

  private placeOf(record: OfflineCourseRecord): Partial<ProgressCommit> {
    const lessonLocation = Number(record.lessonLocation) || this.section.lessonLocation
    return { lessonLocation, resourceTotalTime: record.resourceTotalTime || undefined }
  }

  private async send(seconds: number, place: Place, isLast: boolean): Promise<void> {
    const logId = await this.id
    this.expectSameLearner()
    const isWorthNothing = isMedia(this.section) && seconds === 0
    // An audio's log is closed even where nothing was heard.
    if (isWorthNothing && !(isLast && this.section.sectionType === sectionTypes.mp3)) return
    const commit = { logId, ...place, ...(isMedia(this.section) && { studyTime: seconds }) }
    const progress = await (isLast ? this.postForSure({ ...commit, flush: true }) : this.post(commit))
    if (progress?.resourceId) useStudyStore().changeProgress([progress])
  }

  /** Requests go out in the name of whoever is signed in. What is late for this learner waits on the phone. */
  private expectSameLearner(): void {
    if (!this.isSameLearner) throw new Error('The learner has signed out.')
  }
  /** Where a link has started the app, its learner may become known later than the section opens. */
  private get isSameLearner(): boolean {
    return !this.userId || root.global.currentUser?.id === this.userId
  }

  /**
   * For a commit that none follows. The platform may have it although the answer was lost: repeated on its log it
   * counts once, while time that went to the phone would count again.
   */
  private async postForSure(commit: Commit): ReturnType<typeof commitDocProgress> {
    try {
      return await this.post(commit)
    } catch (failure) {
      if (!isOffline(failure)) throw failure
      return this.post(commit)
    }
  }

  private post(commit: Commit): ReturnType<typeof commitDocProgress> {
    const { entrance, uuid } = useCourseStore()
    const accessWay = isBrowser ? 1 : isAndroid ? 2 : 3
    const visit = entrance ? { entrance: Number(entrance), singleMark: uuid } : {}
    const options = { outlivesPage: document.hidden }
    return isMedia(this.section)
      ? commitVideoProgress({ ...commit, organizationId: this.organizationId, accessWay, ...visit }, options)
      : commitDocProgress({ ...commit, accessWay, ...visit }, options)
  }

  private keepOnPhone(studyTime: number, { lessonLocation, resourceTotalTime }: Place): void {
    if (studyTime <= 0 || !this.userId) return
    const { id, resourceId } = this.section
    insertOffcsInfo({ id, resourceId, courseId: this.courseId }, this.userId)
    addStudyTime(
      { id, studyTime, lessonLocation, resourceTotalTime, createTime: this.startedAt },
      this.userId,
    )
    // Opened again before the network is back, the section goes on where the learner stopped.
    if (this.isSameLearner) useStudyStore().changeProgress([{ resourceId, lessonLocation }])
  }

  private tell(failure: unknown): void {
    console.warn(String(failure))
    this.onFailure()
  }
}

/** The platform has the commit and doesn't want it. A lost network, a lapsed session or a server in trouble will. */
function isRefusal(failure: unknown): boolean {
  const status = isAxiosError(failure) ? (failure.response?.status ?? 0) : 0
  return status >= 400 && status < 500 && status !== 401
}
