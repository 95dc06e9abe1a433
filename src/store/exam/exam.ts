import { defineStore } from 'pinia'
import type { ExamUserRecord } from '@/api/exam'
import { loadForTap } from '@/commons/lateFiles'
import { readText } from '@/commons/storage'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import type { EntryStatus } from './entryOffers'

/**
 * How the open exam page may be left: 1 while a paper is answered, 2 the attempt is over, 3 the hosting page closes,
 * 4 the face check ended it. With 2 and 4 nobody is asked.
 */
export type ExamStatus = 0 | 1 | 2 | 3 | 4

/** An exam that waits for its codes. */
export type CodeRequest = {
  exam: ExamUserRecord
  /** The status with which the learner came. */
  status: EntryStatus
  /** Opens the paper, once the codes are accepted. */
  open: () => Promise<unknown>
}

/** An exam whose attempts are shown, and what the screen below knows of it. */
export type ExamRecordsOf = {
  id: string
  examName?: string
  /** The course, subject or class that the exam belongs to. */
  sourceName?: string
  /** The course section that this exam is: the next attempt is studied in it. */
  sectionId?: string
  /** 4: a class, with its end. */
  sourceFrom?: number
  endTime?: string
  isOverDue?: boolean
  /** 3: no paper is ever shown. */
  paperViewRule?: number
}

export type ExamEntry = {
  id: string
  /** The course section that this exam is. */
  sectionId?: string
  /** Opens the paper at once and records nothing. */
  isPreview?: boolean
  /** To the exam's information page instead of a prompt. */
  toBasic?: boolean
  /** The learner has seen their attempts, and wants another one. */
  isImmediate?: boolean
  /** Runs after the learner has signed up or withdrawn. */
  handler?: () => void
  from?: string
}

type ExamState = {
  examStatus: ExamStatus
  /** The popup that asks for the exam's codes, and what it asks them for. */
  examPwdPopupVisible: boolean
  examPwdResult: CodeRequest | null
  /** The list of attempts, while it is open. */
  examRecordsOf: ExamRecordsOf | null
  /** Question whose sound or film plays; empty: all are silent. */
  audioPlayQueId: string
}

/** An exam inside a course or path: whoever has begun it wants to see their attempts first. */
export function hasAttempts(finishStatus = 0): boolean {
  return finishStatus >= 1 && finishStatus <= 7
}

/** Popups lie over the screen on which they were wanted, whatever it is. Their files load with the first one. */
async function openPopup(open: () => void): Promise<void> {
  // eslint-disable-next-line house/borders -- nobody else would bring them: an exam is opened from everywhere
  const files = await loadForTap(() => import('@/pages/exam/popups'))
  if (!files) return
  files.mountPopups()
  open()
}

/** What other subjects need of exams. The way in and the sitting itself stand in files of their own. */
export const useExamStore = defineStore('exam', {
  state: (): ExamState => ({
    examStatus: 0,
    examPwdPopupVisible: false,
    examPwdResult: null,
    examRecordsOf: null,
    audioPlayQueId: '',
  }),
  actions: {
    SET_EXAM_STATUS(status: ExamStatus): void {
      this.examStatus = status
    },
    SET_EXAMPWD_POPUP_VISIBLE(visible: boolean): void {
      this.examPwdPopupVisible = visible
    },
    /** Asks for the codes of a protected exam before it opens. */
    beforeShowExam(request: CodeRequest): void {
      void openPopup(() => {
        this.examPwdResult = request
        this.examPwdPopupVisible = true
      })
    },
    /** Lists the learner's attempts at an exam over the open screen. */
    showExamRecords(of: ExamRecordsOf): void {
      void openPopup(() => (this.examRecordsOf = of))
    },
    /** Answers and hand-ins that a paper left on the phone. */
    async sendLeftPapers(): Promise<void> {
      // Mostly there are none: nobody has to load the files for them.
      if (!readText(localforageKeys.exam.OPEN_PAPERS)) return
      const { sendLeftPapers } = await import('./leftPapers')
      await sendLeftPapers()
    },
    /** Leads to an exam if the learner may sit it, and says so if not. */
    async before_exam(entry: ExamEntry): Promise<void> {
      const files = await loadForTap(() => import('./enterExam'))
      await files?.enterExam(entry)
    },
  },
})
