import { defineStore } from 'pinia'
import {
  fetchCourse,
  fetchCoursePreview,
  fetchSectionExams,
  isDone,
  isForComputersOnly,
  registerForCourse,
  sectionTypes,
  startStudyLog,
  type Attachment,
  type Chapter,
  type Course,
  type CourseContainer,
  type Section,
  type SectionExam,
  type SectionProgress,
} from '@/api/course'
import type { AntiIdleRule } from '@/api/ruleTable'
import { fetchTopicsOf, type Topic } from '@/api/topics'
import { expectMarks } from '@/commons/arrivals'
import { noteChange } from '@/commons/olderCopy'
import { failureText, hasSessionEnded, isNone, isUndecided } from '@/commons/failure'
import { isAndroid, isIOS } from '@/commons/env'
import { readRule, type RuleQuestion } from '@/commons/firmRule'
import { loadForTap } from '@/commons/lateFiles'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { inAMoment } from '@/commons/lists/withExtras'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen, prepareScreen } from '@/commons/navigation/screens'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { readAhead } from '@/commons/readAhead'
import { showToast } from '@/commons/toast'
import { fetchProgress } from '@/dao/studyPlaces'
import { useCourseStore } from './course'
import { askForFilm } from './filmAhead'
import { mergeProgress } from './progressMerge'
import { studyMessages } from './studyMessages'

export type CourseVisit = CourseContainer & {
  courseId: string
  /** The place it was opened from, as `entrances` counts them. */
  entrance?: number
  /** The section with which its page begins; without one it goes on where the learner was. */
  sectionId?: string
  /** Whoever has another way on doesn't wait longer for the platform. */
  patienceMilliseconds?: number
}

type CourseInfo = Omit<Course, 'courseChapters' | 'courseAttachments'>
type PlacedCourse = Pick<Course, 'id' | 'source' | 'publishClient' | 'courseChapters'>

type StudyState = {
  /** The open course; null while one is on its way. */
  courseInfo: CourseInfo | null
  courseChapters: Chapter[]
  courseAttachments: Attachment[]
  courseTopics: Topic[]
  /** The class or subject that the open course belongs to. */
  courseContainer: CourseContainer
  /** What the catalogue marks as running: a chapter's id and a section's resource id. */
  activeChapter: string
  activeSection: string
  /** Id of the running section. */
  currentSection: string
  /** The section that the next launch opens, whatever was tapped: a course that opens for one of them sets it. */
  coursePosId: string
  /** The form in which a video plays. */
  videoSwitchFlag: 'video' | 'audio'
  /** Course videos play as streams in the hosted web player. */
  alivideoflag: boolean
  autiConfig: AntiIdleRule
}

const courseLoads = new LatestAnswer()
const courses = readAhead(({ courseId, type }: { courseId: string; type?: string }) =>
  fetchCourse(courseId, type),
)

/** The course that a learner studies. Its lists, rule and visit stand in the store `course`. */
export const useStudyStore = defineStore('study', {
  state: (): StudyState => ({
    courseInfo: null,
    courseChapters: [],
    courseAttachments: [],
    courseTopics: [],
    courseContainer: {},
    activeChapter: '',
    activeSection: '',
    currentSection: '',
    coursePosId: '',
    videoSwitchFlag: 'video',
    alivideoflag: false,
    autiConfig: {},
  }),
  getters: {
    courseSections: (state): Section[] => sectionsOf(state.courseChapters),
    /** All that is required. */
    isFinished(): boolean {
      return this.courseSections.every((section) => section.required !== 1 || isDone(section))
    },
  },
  actions: {
    ALI_VIDEO_FLAG(playsStreams: boolean): void {
      this.alivideoflag = playsStreams
    },
    AUTI_CONFIG(rule: AntiIdleRule): void {
      this.autiConfig = rule
    },
    SET_COURSE_POS_ID(sectionId: string): void {
      this.coursePosId = sectionId
    },

    /**
     * The way into every course: opens its page if the learner may study it here, and says so if not. When this ends,
     * they have read of a refusal. False: no answer came within `patienceMilliseconds`, and a late one does nothing.
     */
    async validateCourseInfo({ patienceMilliseconds, ...visit }: CourseVisit): Promise<boolean> {
      const isLatest = courseLoads.ask()
      const isStillWanted = stillWanted()
      /** The learner may have left, or opened something else, while this answer was on its way. */
      const isWanted = (): boolean => isLatest() && isStillWanted()
      const check = this.checkCourse(visit, isWanted).catch((failure: unknown) =>
        patienceMilliseconds && isUndecided(failure) ? null : () => tellFailure(failure),
      )
      const end = new Promise<null>((resolve) => {
        if (patienceMilliseconds) setTimeout(() => resolve(null), patienceMilliseconds)
      })
      const goOn = await masked(() => Promise.race([check, end]))
      if (!isWanted()) return true
      if (goOn) await goOn()
      else courseLoads.void()
      return !!goOn
    },

    /** Gives what follows from the check, to be done when the mask is down. */
    async checkCourse(
      { courseId, entrance, sectionId = '', ...container }: CourseVisit,
      isWanted: () => boolean,
    ): Promise<() => Promise<unknown>> {
      prepareScreen('course-detail-index')
      // Asked together: on a slow network the learner waits for one answer, not for three.
      const answer = fetchCourse(courseId, container.type)
      const isForComputers = isForComputersOnly(courseId)
      const rules = this.readRules()
      // Whoever doesn't need this answer doesn't mind its failure.
      isForComputers.catch(console.warn)
      const course = await answer
      const isOutside = course.source === 10
      if (isOutside ? course.publishClient === 1 : await isForComputers) {
        return () => showMessageBox({ message: studyMessages.computerOnly })
      }
      if (isOutside) return () => this.openOutsideCourse(course)

      try {
        if (isWanted()) await this.showCourse(course, container, isWanted)
      } catch (failure) {
        if (!isNone(failure)) throw failure
        return async () => showToast(studyMessages.gone)
      }
      await inAMoment(rules)
      return () => {
        this.SET_COURSE_POS_ID(sectionId)
        return openScreen('course-detail-index', { id: courseId, ...container }, { query: { entrance } })
      }
    },

    /**
     * Loads a course for a page that is open already. An answer that comes after the learner has opened another
     * course changes nothing.
     */
    async getCourseInfo({
      courseId,
      isPreview = false,
      ...container
    }: CourseContainer & { courseId: string; isPreview?: boolean }): Promise<void> {
      const isLatest = courseLoads.ask()
      this.clearCourse()
      const answer = isPreview
        ? fetchCoursePreview(courseId, container.type)
        : courses.take({ courseId, type: container.type })
      const rules = this.readRules()
      const course = await answer
      if (isLatest()) await this.showCourse(course, container, isLatest, isPreview)
      await inAMoment(rules)
    },

    /** Another course takes the place of the open one, which stays where the other can't be studied here. */
    async openInPlace(courseId: string, entrance: number): Promise<void> {
      const course = await askHere(() => courses.ahead({ courseId, type: undefined }))
      const openElsewhere = this.wayElsewhere(course)
      if (openElsewhere) await openElsewhere()
      else {
        const way = { replace: true, query: { entrance } }
        await openScreen('course-detail-index', { id: courseId, isRequest: true }, way)
      }
    },
    /** What a course does that isn't studied on the app's own page: it says so, or opens on its site. */
    wayElsewhere(course: PlacedCourse): (() => Promise<unknown>) | undefined {
      if (course.publishClient === 1) return () => showMessageBox({ message: studyMessages.computerOnly })
      return course.source === 10 ? () => this.openOutsideCourse(course) : undefined
    },

    clearCourse(): void {
      this.courseInfo = null
      this.courseTopics = []
      this.courseChapters = []
      this.courseAttachments = []
    },

    /** The learner has given the course up: where its page still stands in the history, it begins anew. */
    forgetCourse(courseId: string): void {
      // Lists give ids as they come: some platforms count their records.
      if (this.courseInfo?.id === String(courseId)) this.clearCourse()
    },

    /**
     * Puts a course into the store, with the learner's progress in it: whole or not at all, for the page of another one
     * may be open. A preview registers nobody.
     */
    async showCourse(
      course: Course,
      container: CourseContainer,
      isWanted: () => boolean,
      isPreview = false,
    ): Promise<void> {
      const { courseChapters, courseAttachments, ...courseInfo } = course
      const isInContainer = ['5', '6'].includes(String(container.type))
      const isRegistered = !isPreview && (course.isRegisterCourse || isInContainer)
      const sections = sectionsOf(courseChapters)
      const next = sections.find(({ resourceId }) => resourceId === course.currentResourceId) ?? sections[0]
      if (next?.sectionType === sectionTypes.mp4) askForFilm(next)
      const [progress] = await Promise.all([
        fetchProgressOf(course.id, courseChapters),
        isRegistered && register(course.id, container),
      ])
      if (!isWanted()) return
      this.clearCourse()
      this.courseInfo = courseInfo
      this.courseChapters = courseChapters
      this.courseAttachments = courseAttachments
      this.courseContainer = container
      useCourseStore().isRegisterCourse = isRegistered
      useCourseStore().currentResourceId = course.currentResourceId
      this.changeProgress(progress)
      if (!isPreview) void this.updateExamResults()
    },

    /** Registers the learner for the open course, with the first section that is studied. */
    async registerStudy(): Promise<void> {
      const { courseInfo } = this
      if (!courseInfo || useCourseStore().isRegisterCourse) return
      await register(courseInfo.id, this.courseContainer)
      if (this.courseInfo?.id === courseInfo.id) useCourseStore().isRegisterCourse = true
    },

    /**
     * What the firm has set for courses, players and watermarks: fresh whenever a course opens. What can't be read
     * stays as it was, and no course waits for what takes long.
     */
    async readRules(): Promise<void> {
      const anew = { anew: true }
      const rules = [
        this.getCourseRule(anew),
        this.courseCompleteRule(anew),
        this.chooseVideo(anew),
        readRule('PREVENT_SCREENSHOT_CONFIG', anew),
      ]
      await Promise.all(rules.map((rule) => rule.catch((failure) => console.warn(String(failure)))))
    },

    /** A firm without a rule studies by the usual one. */
    async getCourseRule(question: RuleQuestion): Promise<void> {
      const [processRule, courseTime] = await Promise.all([
        readRule('COURSE_COMPLETE_RULE', question),
        readRule('COURSE_STUDY_TIME_STATISTICS_RULE', question),
      ])
      useCourseStore().courseRule = { processRule: processRule.value, courseTime: courseTime.value }
    },

    async courseCompleteRule(question: RuleQuestion): Promise<void> {
      this.AUTI_CONFIG((await readRule('ANTI_BRUSH_COURSE_MECHANISM', question)).value)
    },

    /** Whether hosted videos come as streams, which the phone's own player shows. */
    async chooseVideo(question: RuleQuestion): Promise<void> {
      const { value } = await readRule('COURSE_COPY', question)
      if (isAndroid || isIOS) this.ALI_VIDEO_FLAG((isAndroid ? value.androidType : value.iosType) === 'm3u8')
    },

    /** Reads the learner's progress of the open course anew. It ends when the marks are there. */
    async updateCourseProgress({ withExams = false } = {}): Promise<void> {
      const { courseInfo, courseChapters } = this
      if (!courseInfo) return
      if (withExams) void this.updateExamResults()
      const progress = await fetchProgressOf(courseInfo.id, courseChapters)
      if (this.courseInfo === courseInfo) this.followProgress(progress)
    },

    /** The course can be studied without them. */
    async updateExamResults(): Promise<void> {
      const { courseInfo, courseSections } = this
      const exams = courseSections.filter((section) => section.sectionType === sectionTypes.exam)
      try {
        const results = await fetchSectionExams(exams.map(({ resourceId }) => resourceId))
        if (this.courseInfo === courseInfo) this.changeProgress([], results)
      } catch (failure) {
        console.warn(String(failure))
      }
    },

    /** Of the open course. The path or class that has led to it marks it a moment after its last section is done. */
    followProgress(progress: SectionProgress[]): void {
      const wasFinished = this.isFinished
      this.changeProgress(progress)
      if (!this.isFinished || wasFinished) return
      if (this.courseContainer.type) expectMarks()
      else noteChange()
    },

    /** News of some sections: their marks change, and the locks that follow from them. */
    changeProgress(progress: SectionProgress[], exams: SectionExam[] = []): void {
      const { courseInfo, courseChapters } = this
      mergeProgress(courseChapters, courseInfo?.learnSequence === 1, progress, exams)
      const hasMarks = progress.some(({ finishStatus }) => finishStatus)
      if (courseInfo && hasMarks && this.isFinished) useCourseStore().courseFinished(courseInfo.id)
    },

    /**
     * Opens a study log for a section that another screen carries out: an exam, a survey. What is studied in the
     * app's own players and viewers goes through a `StudyRecorder`.
     */
    async startProgress(sectionId: string): Promise<void> {
      try {
        await startStudyLog(sectionId)
      } catch (failure) {
        console.warn(String(failure))
        if (!document.hidden) await showMessageBox({ message: studyMessages.notRecorded })
      }
    },

    /** The first section of such a course is a page on another site. */
    async openOutsideCourse(course: PlacedCourse): Promise<void> {
      const section = course.courseChapters[0]?.courseChapterSections[0]
      if (!section?.url) return void (await showMessageBox({ message: studyMessages.gone }))
      const files = await loadForTap(() => import('../activity/gotoEexternalActivity'))
      await files?.gotoEexternalActivity({
        what: 'course',
        id: course.id,
        url: section.url,
        section: { ...section, courseId: course.id },
      })
    },

    async getStudyTopics(courseId: string): Promise<void> {
      const topics = await fetchTopicsOf(courseId)
      if (this.courseInfo?.id === courseId) this.courseTopics = topics
    },
  },
})

function sectionsOf(chapters: Chapter[]): Section[] {
  return chapters.flatMap((chapter) => chapter.courseChapterSections)
}

function fetchProgressOf(courseId: string, chapters: Chapter[]): Promise<SectionProgress[]> {
  return fetchProgress(
    courseId,
    sectionsOf(chapters).map(({ resourceId }) => resourceId),
  )
}

/** Also marks the course as begun in the list that the learner comes back to. */
async function register(id: string, container: CourseContainer): Promise<void> {
  await registerForCourse(id, container)
  useCourseStore().UPDATE_COURSE_LIST_ITEM({ id, next: (row) => (row.finishStatus ||= 1) })
}

async function tellFailure(failure: unknown): Promise<void> {
  console.error(String(failure))
  // An expired session has already led to the login page.
  if (hasSessionEnded(failure)) return
  await showMessageBox({ message: failureText(failure) })
}
