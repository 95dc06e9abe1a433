import { defineStore } from 'pinia'
import { fetchCourseProgress } from '@/api/course'
import {
  fetchItemDetails,
  fetchSubject,
  fetchSubjectChapters,
  fetchSubjects,
  registerForSubject,
  type Subject,
  type SubjectChapter,
  type SubjectFilter,
  type SubjectItem,
  type SubjectRow,
} from '@/api/path'
import { itemTypes } from '@/api/sectionTypes'
import { untilArrived } from '@/commons/arrivals'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import type { Page } from '@/commons/lists/usePagedList'
import { withKnownMarks } from '@/commons/lists/withKnownMarks'
import { noteOpened, openedArrive, statusNow, tellOpened } from './openedItems'
import { isWaiting, locksOf, nextItem, type Lock } from './unlockOrder'

type SubjectState = {
  /** The learning path that was opened last. */
  subjectInfo: Subject | null
  /** Its chapters, with the learner's marks. */
  subjectChapters: SubjectChapter[]
  /** The learner is registered for it. */
  isRegister: boolean
  /** The item that was opened last, until the marks have been read since: it may be done by now. */
  lastOpened: { id: string } | null
  /** The list of paths; it is still there when the learner comes back to it. */
  subjectList: SubjectRow[]
}

const loads = new LatestAnswer()
const marks = new LatestAnswer()

/** Learning paths: the open one, what is whose turn in it, and their list. */
export const useSubjectStore = defineStore('subject', {
  state: (): SubjectState => ({
    subjectInfo: null,
    subjectChapters: [],
    isRegister: false,
    lastOpened: null,
    subjectList: [],
  }),
  getters: {
    subjectItems: (state): SubjectItem[] =>
      state.subjectChapters.flatMap(({ courseChapterSections }) => courseChapterSections),
    /** Items that aren't the learner's turn yet, by their id. */
    locks: (state): Map<string, Lock> =>
      locksOf(state.subjectInfo?.learnSequence === 1, state.subjectChapters),
    /** What the learner goes on with; nothing when all is done. */
    nextItem(state): SubjectItem | undefined {
      return nextItem(state.subjectChapters, this.locks)
    },
    /** Nothing is left but to wait for a review or for marks. */
    awaitsResult(): boolean {
      return !this.nextItem && this.subjectItems.some(isWaiting)
    },
  },
  actions: {
    /** Opens a path. An answer that comes after the learner has opened another one changes nothing. */
    async getSubjectInfoDetail(subjectId: string): Promise<Subject> {
      const isLatest = loads.ask()
      this.subjectInfo = null
      this.subjectChapters = []
      this.isRegister = false
      this.lastOpened = null
      const subject = await fetchSubject(subjectId)
      await openedArrive()
      const isToBeStudiedHere = subject.publishClient !== 1 && !subject.url
      const chapters = isToBeStudiedHere ? await readChapters(subject) : []
      if (!isLatest()) return subject

      this.subjectInfo = subject
      this.subjectChapters = chapters
      // Who has begun the path earlier is counted as there again.
      if (subject.hasStudied) this.newRegisterSubject().catch(console.warn)
      void this.subjectProgress()
      return subject
    },

    /** Reads the marks anew, with what the learner has just done: only what has changed changes. */
    async updateSubjectChapters(): Promise<void> {
      await untilArrived()
      const { subjectInfo, subjectItems, lastOpened } = this
      if (!subjectInfo) return
      const isLatest = marks.ask()
      await openedArrive()
      const chapters = await readChapters(subjectInfo)
      if (this.subjectInfo !== subjectInfo || !isLatest()) return
      if (this.lastOpened === lastOpened) this.lastOpened = null
      const news = chapters.flatMap(({ courseChapterSections }) => courseChapterSections)
      const isSamePath =
        news.length === subjectItems.length && news.every(({ id }, at) => id === subjectItems[at]!.id)
      if (isSamePath) news.forEach(({ progress }, at) => Object.assign(subjectItems[at]!.progress, progress))
      else this.subjectChapters = chapters
      // A tap may wait for the marks, but not for these.
      void this.subjectProgress(isSamePath ? [itemTypes.exam] : undefined)
    },

    /** What the areas of the items know of them. Each answer counts by itself; the path can be studied without. */
    async subjectProgress(types?: number[]): Promise<void> {
      const items = this.subjectItems
      const wanted = types ?? [...new Set(items.map(({ sectionType }) => sectionType))]
      await Promise.all(
        wanted.map(async (type) => {
          const ofType = items.filter(({ sectionType }) => sectionType === type)
          try {
            const details = await fetchItemDetails(
              type,
              ofType.map(({ resourceId }) => resourceId ?? ''),
            )
            for (const item of ofType) Object.assign(item, details.get(String(item.resourceId)))
          } catch (failure) {
            console.warn(String(failure))
          }
        }),
      )
    },

    /** True once the learner is registered for the open path. */
    async newRegisterSubject(): Promise<boolean> {
      const { subjectInfo } = this
      if (!subjectInfo) return false
      const isRegistered = await registerForSubject(subjectInfo.id)
      if (this.subjectInfo === subjectInfo && isRegistered) this.isRegister = true
      return isRegistered
    },

    /** Links and broadcasts are done as soon as they are opened. */
    async finishByOpening(item: SubjectItem): Promise<void> {
      noteOpened(item.id)
      // Marks that are being read at this moment don't know of it: they are dropped.
      marks.void()
      item.progress.finishStatus = 2
      await tellOpened()
    },

    /* The list */

    /** Changes the row of a path where the list holds one: one more visit, a new average score. */
    UPDATE_SUBJECT_LIST_ITEM({ id, next }: { id: string; next: (row: SubjectRow) => void }): void {
      const row = this.subjectList.find((subject) => String(subject.id) === String(id))
      if (row) next(row)
    },
    /** A page of the list. The learner's own marks follow, and change the rows that stand. */
    async getSubjectList(filter: SubjectFilter): Promise<Page<SubjectRow>> {
      const page = await fetchSubjects(filter)
      const rows = withKnownMarks(page.items, this.subjectList)
      this.getSubjectListProgress(rows).catch(console.warn)
      return { ...page, items: rows }
    },
    async getSubjectListProgress(rows: SubjectRow[]): Promise<void> {
      const askedAt = Date.now()
      const marks = await fetchCourseProgress(rows.map(({ id }) => id))
      for (const { courseId, finishStatus } of marks) {
        const row = rows.find(({ id }) => String(id) === String(courseId))
        if (row) row.finishStatus = statusNow(courseId, finishStatus, askedAt)
      }
    },
  },
})

async function readChapters(subject: Subject): Promise<SubjectChapter[]> {
  const askedAt = Date.now()
  const chapters = await fetchSubjectChapters(subject)
  for (const { id, progress } of chapters.flatMap(({ courseChapterSections }) => courseChapterSections))
    progress.finishStatus = statusNow(id, progress.finishStatus, askedAt)
  return chapters
}
