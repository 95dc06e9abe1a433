import { computed, onBeforeUnmount, onDeactivated, shallowRef, type Ref, type ShallowRef } from 'vue'
import { isMedia, type Section } from '@/api/course'
import { failureText, hasSessionEnded } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import { showToast } from '@/commons/toast'
import { useCourseStore } from '@/store/course/course'
import { useStudyStore } from '@/store/course/study'
import type { Audience } from './audience'
import { studyStrings } from './i18n'
import { findPlace, whatComesFirst, whatFollows, type Place } from './learningOrder'
import { findOpener } from './sections'
import type { Elsewhere, InPage } from './sections/section'

/** The section that has the player area, with a number of its own for every launch. */
export type Running = Place & { opener: InPage<unknown>; launch: number }

export type SectionLaunch = {
  running: ShallowRef<Running | undefined>
  /** A section opens elsewhere: its screen or viewer is on the way. */
  isOpening: Ref<boolean>
  open: (place: Place) => Promise<void>
  /** Marks the section studied last; video and audio go on right away, if they may. */
  resume: (mayOpen?: boolean) => Promise<void>
  /** A video or audio is over. */
  goOn: () => Promise<void>
  /** The cover comes back. */
  close: () => void
}

/** Opens the sections of the course in the store, each in its turn and in the way of its type. */
export function useSectionLaunch(
  stage: Readonly<Ref<{ hasFailed: boolean } | null>>,
  audience: Audience,
): SectionLaunch {
  const isPreview = audience === 'reviewer'
  const study = useStudyStore()
  const running = shallowRef<Running>()
  /** Tells, of the section that opens elsewhere, whether its tap is the last one. Until it is there, or called off. */
  const opening = shallowRef<() => boolean>()
  const isOpening = computed(() => !!opening.value)
  let launch = 0

  function close(): void {
    opening.value = undefined
    running.value = undefined
  }
  onBeforeUnmount(close)
  onDeactivated(() => (opening.value = undefined))

  async function open(place: Place, again = false): Promise<void> {
    const isLastTap = stillWanted()
    const { chapter, section } = place
    const course = study.courseInfo
    const isRunning = running.value?.section.id === section.id && !stage.value?.hasFailed
    if (!course || (isRunning && isMedia(section) && !again && !isPreview)) return

    const first = !isPreview && whatComesFirst(course, study.courseChapters, chapter, section)
    if (first) return tellOrder(first)

    close()
    mark(place)
    study.currentSection = section.id
    study.videoSwitchFlag = 'video'
    if (!isPreview) useCourseStore().currentResourceId = section.resourceId
    const opener = findOpener(section.sectionType)
    if (!opener) await showMessageBox({ message: studyStrings.tips.msg4 })
    else if ('player' in opener) running.value = { ...place, opener, launch: (launch += 1) }
    else await openElsewhere(section, opener, isLastTap)
  }

  async function openElsewhere(section: Section, opener: Elsewhere, isLastTap: () => boolean): Promise<void> {
    opening.value = isLastTap
    const isWanted = (): boolean => opening.value === isLastTap && isLastTap()
    try {
      // Whoever carries the section out tries again when this fails.
      if (!isPreview) await study.registerStudy().catch((failure: unknown) => console.warn(String(failure)))
      if (isWanted()) await opener.open(section, { course: study.courseInfo!, audience, isPreview, isWanted })
    } catch (failure) {
      console.warn(String(failure))
      const message = failureText(failure)
      if (message && !hasSessionEnded(failure) && isWanted()) void showMessageBox({ message })
    } finally {
      if (opening.value === isLastTap) opening.value = undefined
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

  async function goOn(): Promise<void> {
    const ended = running.value
    const next = ended && whatFollows(study.courseChapters, ended, audience === 'visitor')
    const course = study.courseInfo
    if (!next || !course) return
    // Without a network, the platform hasn't heard that this section has ended: the next one may be locked for that
    // reason alone.
    const isLocked = whatComesFirst(course, study.courseChapters, next.chapter, next.section)
    if (isLocked && !root.isConnectNetwork) return
    // Where an order rules, the next section has to wait anyway.
    const isUnfinished = ended.section.finishStatus !== 2 && next.chapter.learnSequence !== 1
    const answer = audience === 'learner' && isUnfinished ? await askForReplay() : 'cancel'
    if (running.value !== ended || answer === 'closed') return
    await (answer === 'confirm' ? open(ended, true) : open(next))
  }

  return { running, isOpening, open, resume, goOn, close }
}

function tellOrder(first: 'chapter' | 'section'): void {
  const { courseChapterStudyTips, courseSectionStudyTips } = studyStrings
  const message = first === 'chapter' ? courseChapterStudyTips : courseSectionStudyTips
  showToast(message)
}

/**
 * The section has ended, but doesn't count as done: does the learner want it again, or the next one? `closed`: neither.
 */
function askForReplay(): Promise<unknown> {
  const { msg10, nextSection, playAgain } = studyStrings.tips
  return new Promise((done) => startPlugin('appTip', { params: [msg10, nextSection, playAgain], done }))
}
