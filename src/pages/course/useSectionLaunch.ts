import { computed, onBeforeUnmount, onDeactivated, shallowRef, type Ref, type ShallowRef } from 'vue'
import { isDone, isMedia, sectionTypes, traitsOf, type Section } from '@/api/course'
import { untilArrived } from '@/commons/arrivals'
import { failureText, hasSessionEnded } from '@/commons/failure'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { showMessageBox } from '@/commons/messageBox'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { askForMotion } from '@/commons/phone/deviceMotion'
import { startPlugin } from '@/commons/plugin'
import { ownId, root } from '@/commons/root'
import { showToast } from '@/commons/toast'
import { unsentPlaces } from '@/dao/studyPlaces'
import { useCourseStore } from '@/store/course/course'
import { askForFilm } from '@/store/course/filmAhead'
import { useStudyStore } from '@/store/course/study'
import { studyInViewer } from '@/store/course/studyInViewer'
import type { Audience } from './audience'
import { studyStrings } from './i18n'
import { findPlace, isAwaited, whatComesFirst, whatFollows, type Lock, type Place } from './learningOrder'
import { findOpener } from './sections'
import { howOpeningCounts, howTimeCounts } from './sections/rules'
import type { CourseVisit, Elsewhere, InPage } from './sections/section'
import type { IdleWatch } from './useIdleWatch'

/** The section that has the player area, with a number of its own for every launch. */
export type Running = Place & { opener: InPage<unknown>; launch: number }

/** What shows the running section. */
type Stage = { hasFailed: boolean; isLoading: boolean; begin: () => void; save: () => void }

export type SectionLaunch = {
  running: ShallowRef<Running | undefined>
  /** Id of a section that waits for an answer before it opens. */
  comingId: Readonly<Ref<string | undefined>>
  open: (place: Place) => Promise<void>
  /** Marks the section studied last; video and audio go on right away, if they may. */
  resume: (mayOpen?: boolean) => Promise<void>
  /**
   * A video or audio is over. `isSettled`: the platform has heard of it, or the phone keeps it. True: something follows, but
   * not before the platform knows.
   */
  goOn: (isSettled?: boolean) => Promise<boolean>
  /** What plays has ended: the film that may follow is asked for before that is known, and plays a round trip sooner. */
  prepareNext: () => void
  /** The cover comes back. */
  close: () => void
}

/** Opens the sections of the course in the store, each in its turn and in the way of its type. */
export function useSectionLaunch(
  stage: Readonly<Ref<Stage | null>>,
  audience: Audience,
  idle: Pick<IdleWatch, 'stop'>,
): SectionLaunch {
  const isPreview = audience === 'reviewer'
  const study = useStudyStore()
  const running = shallowRef<Running>()
  const announcements = new LatestAnswer()
  /** The section that waits for an answer before it opens. */
  const coming = shallowRef<{ id: string; isWanted: () => boolean }>()
  const comingId = computed(() => (coming.value?.isWanted() ? coming.value.id : undefined))
  let launch = 0

  function callOff(): void {
    announcements.void()
    coming.value = undefined
  }
  function close(): void {
    callOff()
    running.value = undefined
  }
  onBeforeUnmount(close)
  onDeactivated(callOff)

  async function open(place: Place, again = false): Promise<void> {
    const { chapter, section } = place
    // An impatient tap would count as a new wish, and call off what is about to come.
    if (section.id === comingId.value) return
    const isLastTap = stillWanted()
    const course = study.courseInfo
    const isRunning = running.value?.section.id === section.id && !stage.value?.hasFailed
    // Reviewers begin a film anew, once it is there.
    const staysAsItIs = isRunning && (!isPreview || stage.value?.isLoading)
    if (!course) return
    if (staysAsItIs && !again) return stage.value?.begin()

    if (turnsWithPhone(section)) askForMotion()
    const findLock = () => !isPreview && whatComesFirst(course, study.courseChapters, chapter, section)
    if (findLock() && root.isConnectNetwork) {
      // It may be done by now: on another device, or as soon as the platform has heard of it.
      const { isWanted, hasCome } = announce(section, isLastTap)
      stage.value?.save()
      await untilArrived()
      await study.updateCourseProgress().catch(console.warn)
      if (!isWanted()) return
      hasCome()
    }
    const lock = findLock()
    if (lock) return tellOrder(lock)

    close()
    mark(place)
    study.currentSection = section.id
    // After a film that was heard in the learner's pocket, the next one is heard, too.
    if (root.isResume) study.videoSwitchFlag = 'video'
    if (!isPreview) useCourseStore().currentResourceId = section.resourceId
    const opener = findOpener(section.sectionType)
    if (!opener) await showMessageBox({ message: studyStrings.tips.msg4 })
    else if ('player' in opener) running.value = { ...place, opener, launch: (launch += 1) }
    else await openElsewhere(section, opener, isLastTap)
  }

  /** The section is on its way until `hasCome` is called, or something else is wanted. */
  function announce(
    { id }: Section,
    isLastTap: () => boolean,
  ): { isWanted: () => boolean; hasCome: () => void } {
    const isLatest = announcements.ask()
    const isWanted = (): boolean => isLatest() && isLastTap()
    coming.value = { id, isWanted }
    const hasCome = (): void => {
      if (isLatest()) coming.value = undefined
    }
    return { isWanted, hasCome }
  }

  async function openElsewhere(section: Section, opener: Elsewhere, isLastTap: () => boolean): Promise<void> {
    const { isWanted, hasCome } = announce(section, isLastTap)
    const visit: CourseVisit = {
      course: study.courseInfo!,
      audience,
      isPreview,
      isWanted,
      view(task) {
        hasCome()
        return studyInViewer(isPreview ? undefined : section, task)
      },
    }
    try {
      // Whoever carries the section out tries again when this fails.
      if (!isPreview) await study.registerStudy().catch((failure: unknown) => console.warn(String(failure)))
      if (isWanted()) await opener.open(section, visit)
    } catch (failure) {
      console.warn(String(failure))
      const message = failureText(failure)
      if (message && !hasSessionEnded(failure) && isWanted()) void showMessageBox({ message })
    } finally {
      hasCome()
    }
  }

  function mark({ chapter, section }: Place): void {
    study.activeChapter = chapter.id
    study.activeSection = section.resourceId
  }

  async function resume(mayOpen = true): Promise<void> {
    const chapters = study.courseChapters
    const { coursePosId } = study
    const { currentResourceId } = useCourseStore()
    study.coursePosId = ''
    const asked = coursePosId && findPlace(chapters, ({ id }) => String(id) === String(coursePosId))
    if (asked && mayOpen) return open(asked)

    const last =
      findPlace(chapters, ({ resourceId }) => resourceId === currentResourceId) ??
      findPlace(chapters, () => true)
    if (!last) return
    mark(last)
    if (isMedia(last.section) && mayOpen) await open(last)
  }

  async function goOn(isSettled = true): Promise<boolean> {
    const ended = running.value
    const course = study.courseInfo
    if (!ended || !course) return false
    // In a lift, the platform hasn't heard yet that this section has ended, and can't say whether it is done.
    const { finishStatus, resourceId } = ended.section
    const isUndecided = !isSettled || unsentPlaces(ownId()).some((unsent) => unsent.resourceId === resourceId)
    const next = whatFollows(study.courseChapters, ended, audience === 'visitor')
    if (!next) {
      idle.stop()
      const reason = audience === 'learner' && !isUndecided && !isDone(ended.section) && howTimeCounts()
      if (reason) showToast(reason)
      return false
    }
    const isLocked = whatComesFirst(course, study.courseChapters, next.chapter, next.section)
    if (isLocked && isUndecided) {
      idle.stop()
      return true
    }
    // Where an order rules, the next section has to wait anyway.
    const isUnfinished = !isUndecided && finishStatus !== 2 && next.chapter.learnSequence !== 1
    const isAsked = audience === 'learner' && isUnfinished
    if (isAsked) idle.stop()
    const answer = isAsked ? await askForReplay() : 'cancel'
    if (running.value !== ended || answer === 'closed') return false
    await (answer === 'confirm' ? open(ended, true) : open(next))
    return false
  }

  function prepareNext(): void {
    const next = running.value && whatFollows(study.courseChapters, running.value, audience === 'visitor')
    if (next?.section.sectionType === sectionTypes.mp4) askForFilm(next.section)
  }

  return { running, comingId, open, resume, goOn, prepareNext, close }
}

const turnsWithPhone = (section: Section): boolean =>
  traitsOf(section).plays === 'film' || section.sectionType === sectionTypes.pdf

function tellOrder({ order, first }: Lock): void {
  const { courseChapterStudyTips, courseSectionStudyTips } = studyStrings
  const rule = order === 'chapters' ? courseChapterStudyTips : courseSectionStudyTips
  showToast(withReason(rule, whatIsMissing(first)))
}

/** Why a section isn't done that the learner may take for done. */
function whatIsMissing(section: Section): string {
  if (isAwaited(section)) return studyTerms.awaited(section.name)
  if (section.finishStatus !== 1) return ''
  return isMedia(section) ? howTimeCounts() : howOpeningCounts(section)
}

/**
 * The section has ended, but doesn't count as done: does the learner want it again, or the next one? `closed`: neither.
 */
function askForReplay(): Promise<unknown> {
  const { msg10, nextSection, playAgain } = studyStrings.tips
  const params = [withReason(msg10, howTimeCounts()), nextSection, playAgain]
  return new Promise((done) => startPlugin('appTip', { params, done }))
}

const withReason = (words: string, reason: string): string => [words, reason].filter(Boolean).join('\n')
