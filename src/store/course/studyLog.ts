import { isMedia, startStudyLog, traitsOf, type Section } from '@/api/course'
import type { Member } from '@/api/settings'
import { isAndroid, isBrowser } from '@/commons/env'
import { ownId, root } from '@/commons/root'
import { addStudyTime, insertOffcsInfo } from '@/dao/offlineCourses'
import { placeHere, toldPlace, type StudyCommit } from '@/dao/studyCommits'
import { notePlace } from '@/dao/studyPlaces'
import { hasSessionEnded, isFinalRefusal, isOffline } from '@/commons/failure'
import { platformNow } from '@/commons/time/platformClock'
import { bookOfflineTime, deliver, deliverLater, noteRefusal, onProgress } from '@/dao/studyDelivery'
import { forgetFigures } from '../centre/profile'
import { useCourseStore } from './course'
import { useStudyStore } from './study'

export type StudiedSection = Pick<
  Section,
  'id' | 'resourceId' | 'sectionType' | 'lessonLocation' | 'courseId' | 'fileType'
>

/** Where the learner is: second of a video or audio and its length, or page of a document. */
export type Place = { lessonLocation?: number; resourceTotalTime?: number }

/** Not the place: an answer tells where the learner was when it was asked for. */
onProgress(({ lessonLocation: _, ...progress }) => {
  useStudyStore().followProgress([progress])
  // Time, and the points and credits of what was finished with it.
  forgetFigures()
})

/**
 * One stretch of study, from the moment a section is opened or taken up again to its last commit. It owns the
 * platform's log and the seconds that belong there: a late answer can't mix them with those of another stretch.
 * Seconds for which no log opens go to the phone, as an offline record.
 */
export class StudyLog {
  private readonly startedAt = platformNow()
  private readonly courseId: string
  private readonly firstUser = root.global.currentUser
  private milliseconds: number
  /** What the platform or the phone has of them. */
  private toldSeconds = 0
  /** When the last time was counted; nothing after a break. */
  private countedUntil: number | undefined
  private place: Place = {}
  /** Where the platform had the learner. */
  private readonly start: number
  /** Of the platform's log; empty until that is open. */
  private id = ''
  private readonly opening: Promise<void>
  private failure: unknown
  /** Its time is settled. What follows belongs into a new stretch. */
  isOver = false

  constructor(
    private readonly section: StudiedSection,
    private readonly onFailure: (failure: unknown) => void,
    /** The stretch before. The part of a second that it had left counts in this one. */
    before?: StudyLog,
  ) {
    this.milliseconds = before ? before.milliseconds - before.toldSeconds * 1000 : 0
    this.countedUntil = before?.countedUntil
    this.start = Number(section.lessonLocation) || 0
    this.courseId = section.courseId ?? useStudyStore().courseInfo?.id ?? ''
    window.addEventListener('pagehide', this.leavePage)
    document.addEventListener('visibilitychange', this.leavePage)
    this.opening = this.open().catch((failure: unknown) => {
      this.failure = failure
      this.tell(failure)
    })
  }

  get seconds(): number {
    return Math.floor(this.milliseconds / 1000)
  }

  /**
   * Counts the time since the last call. After a gap of `longestGap`, the phone has slept or the film has stalled: then
   * `instead` counts. The clock is that of the page, for the phone's date may jump. Gives the milliseconds that were
   * added.
   */
  count(longestGap: number, instead = 0): number {
    const now = performance.now()
    const gap = now - (this.countedUntil ?? now)
    this.countedUntil = now
    const counted = gap < longestGap ? gap : instead
    this.milliseconds += counted
    return counted
  }

  /** The next call of `count` begins anew. */
  rest(): void {
    this.countedUntil = undefined
  }

  /** Tells the platform how far the learner is. It ends with the answer; false: the platform doesn't know it yet. */
  async commit(place: Place, isLast = false): Promise<boolean> {
    this.place = place
    if (!this.isWorthNothing) this.showPlace()
    if (!this.isOver) this.toldSeconds = this.seconds
    // With a log, the commit is on the phone before this function gives way: the page may be gone then.
    if (!this.id) await this.opening
    if (!this.id && !this.isOver) this.keepOnPhone()
    if (this.isOver) return false
    // An audio's log is closed even where nothing was heard.
    if (this.isWorthNothing && !(isLast && traitsOf(this.section).plays === 'sound')) return true
    try {
      await deliver(this.commitOf(this.id, this.seconds, place, isLast))
      return true
    } catch (failure) {
      this.isOver = isFinalRefusal(failure)
      if (isMedia(this.section) && !isLast && isOffline(failure)) this.tell(failure)
      return false
    }
  }

  /** Of a film or sound, nothing was heard or seen. */
  private get isWorthNothing(): boolean {
    return isMedia(this.section) && this.seconds === 0
  }

  private async open(): Promise<void> {
    const study = useStudyStore()
    const { id } = this.section
    if (study.courseInfo?.id === this.courseId) await study.registerStudy()
    // A failed booking leaves the record on the phone, for the next time.
    await bookOfflineTime(id, this.userId, (record, logId) => {
      const lessonLocation = Number(record.lessonLocation) || Number(this.section.lessonLocation) || undefined
      const resourceTotalTime = record.resourceTotalTime || undefined
      const commit = this.commitOf(logId, record.studyTime, { lessonLocation, resourceTotalTime })
      return { ...commit, placesBefore: record.placesBefore ?? [] }
    }).catch(console.warn)
    if (!this.isSameLearner) throw new Error('The learner has signed out.')
    this.id = await startStudyLog(id)
    if (this.id) this.stopListening()
    if (this.isSameLearner) study.changeProgress([{ resourceId: this.section.resourceId, finishStatus: 1 }])
  }

  /** Where a link has started the app, its learner may become known later than the section opens. */
  private get user(): Member | undefined {
    return this.firstUser ?? root.global.currentUser
  }
  private get userId(): string {
    return this.user?.id ?? ''
  }
  private get placesBefore(): number[] {
    return [this.start, toldPlace({ userId: this.userId, resourceId: this.section.resourceId })]
  }
  private get isSameLearner(): boolean {
    return ownId() === this.userId
  }

  private commitOf(logId: string, studyTime: number, place: Place, isLast = false): StudyCommit {
    const { entrance, uuid } = useCourseStore()
    const kind = isMedia(this.section) ? 'video' : 'doc'
    return {
      userId: this.userId,
      courseId: this.courseId,
      resourceId: this.section.resourceId,
      kind,
      placesBefore: this.placesBefore,
      commit: {
        logId,
        studyTime,
        ...place,
        ...(isLast && { flush: true }),
        ...(kind === 'video' && { organizationId: this.user?.organization.id }),
        accessWay: isBrowser ? 1 : isAndroid ? 2 : 3,
        ...(entrance && { entrance: Number(entrance), singleMark: uuid }),
      },
    }
  }

  /** Until the log is open, nothing may run any more when the page is left. */
  private readonly leavePage = (event: Event): void => {
    if (this.seconds && (event.type === 'pagehide' || document.hidden)) this.keepOnPhone()
  }

  private stopListening(): void {
    window.removeEventListener('pagehide', this.leavePage)
    document.removeEventListener('visibilitychange', this.leavePage)
  }

  private keepOnPhone(): void {
    this.isOver = true
    this.toldSeconds = this.seconds
    this.stopListening()
    if (!this.seconds || !this.userId) return
    if (isFinalRefusal(this.failure)) return noteRefusal(this.failure)
    const { id, resourceId } = this.section
    insertOffcsInfo({ id, resourceId, courseId: this.courseId }, this.userId)
    const lessonLocation = placeHere({ userId: this.userId, resourceId }) ?? this.start
    const { seconds: studyTime, startedAt: createTime, placesBefore } = this
    addStudyTime({ id, studyTime, createTime, placesBefore, lessonLocation, ...this.place }, this.userId)
    deliverLater()
  }

  /** Opened again before the platform has answered, the section goes on where the learner stopped. */
  private showPlace(): void {
    const { resourceId } = this.section
    const { lessonLocation } = this.place
    if (lessonLocation === undefined || !this.isSameLearner) return
    notePlace({ userId: this.userId, resourceId }, lessonLocation)
    useStudyStore().changeProgress([{ resourceId, lessonLocation }])
  }

  private tell(failure: unknown): void {
    console.warn(failure)
    // Where the session has ended, the learner reads the reason in a box of its own.
    const hasEnded = hasSessionEnded(failure)
    if (!hasEnded && this.isSameLearner) this.onFailure(failure)
  }
}
