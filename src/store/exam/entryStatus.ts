import type { ExamUserRecord } from '@/api/exam'
import { platformNow } from '@/commons/time/platformClock'

/**
 * What a learner may do with an exam now, as a number that every exam screen knows; `entryPrompt` has the words and
 * buttons of each:
 *
 * 0 starts without a time window, 1 to 3, 10, 15 and 22 sign-up, 4 not begun, 5 may start, 14 and 25 an attempt to
 * go on with, 6, 16, 18, 20, 23, 32 and 33 a retake, 7, 9, 19, 24 and 26 results only, others a word why not.
 */
export type EntryStatus = number

type Rule = (exam: ExamUserRecord) => boolean

/** `isMyExams`: asked by the list of the learner's own exams, which shows one attempt where others speak of several. */
type Options = { isMyExams?: boolean }

export function getUserStatusOfExam(exam: ExamUserRecord, { isMyExams = false }: Options = {}): EntryStatus {
  const signUp = signUpExam(exam)
  const severalKnown = showExamRecords(exam) && !isMyExams

  if (examCanceled(exam)) return isMyExams && canViewDetail(exam) ? 19 : 12
  if (syncPaperNow(exam)) return 28
  if (noPaperClass(exam)) {
    if (isInApplcantTimeRange(exam) && signUp === 3) return 30
    if (isInApplcantTimeRange(exam) && signUp === 22) return 31
    return 29
  }
  if (removedRecordInSendPersonExam(exam)) return 21
  if (exam.examRecord?.score && beRejected(exam)) return 26

  if (beforeExam(exam)) {
    if (hasExamed(exam) && canViewDetailImmd(exam)) return 7
    return signUp || 4
  }
  if (processExam(exam) || isReset(exam)) {
    if (signUp !== 0 && signUp !== 3) return signUp
    if (isReset(exam)) return mayReviewReset(exam) ? viewMode(exam) : 18
    if (overExam(exam)) {
      if (canExamMore(exam) && paperProcess(exam)) return isSpecialKind(exam) ? 16 : 17
      if (canExamMore(exam) && canViewDetailImmd(exam)) {
        if (currentRecordStarting(exam)) return 14
        return severalKnown ? 23 : 6
      }
      if (paperProcess(exam)) return 17
      if (canViewDetailImmd(exam)) return severalKnown ? 24 : 7
    }
    if (currentRecordOver(exam) && canExamMore(exam)) return 20
    if (currentRecordStarting(exam) && canExamMore(exam)) return 14
    if (isFirstTimeToExam(exam)) return examStarting(exam) ? 14 : 5
    if (isFaceNewRecord(exam)) return 23
    if (overExam(exam)) return showExamRecords(exam) ? 24 : 8
    return 5
  }
  if (afterExam(exam)) {
    if (overExam(exam) && paperProcess(exam)) return canExamMore(exam) && isSpecialKind(exam) ? 16 : 17
    if (currentRecordStarting(exam)) return severalKnown ? 14 : 25
    if (exam.hasCert && statusOf(exam) > 5) return 11
    if (canViewDetail(exam)) return severalKnown ? 24 : 26
    return 13
  }
  return 0
}

const retakes = [6, 16, 18, 20, 23, 32, 33]

/** The two with which a paper opens at once: for the first time, or to go on. */
export const toStart: EntryStatus = 5
export const toGoOn: EntryStatus = 14

export const isReExam = (status: EntryStatus): boolean => retakes.includes(status)
export const isContinued = (status: EntryStatus): boolean => status === toGoOn || status === 25

/** Something comes by itself before long: the result of 16 and 17, the paper of 28. */
export const isInProcess = (status: EntryStatus): boolean => [16, 17, 28].includes(status)

/** An attempt that was reset may be made again, also where no other one is left to show but its results. */
export function isGivenAnew(exam: ExamUserRecord, status: EntryStatus): boolean {
  return isReset(exam) && !beforeExam(exam) && (status === 7 || status === 24)
}

/** 0 where no sign-up is asked for, 3 signed up; the others are statuses to show. */
export function signUpExam(exam: ExamUserRecord): EntryStatus {
  if (!isSignUpType(exam)) return 0
  if (needSignUp(exam)) {
    if (isInApplcantTimeRange(exam)) return 1
    return overApplcantTime(exam) ? 15 : 10
  }
  if (waitApprove(exam)) return 2
  return beRejected(exam) ? 22 : 3
}

/** For an attempt that an administrator has reset. */
export function viewMode(exam: ExamUserRecord): EntryStatus {
  if (isFirstTimeToExam(exam)) return 18
  if (canExamMore(exam)) return showExamRecords(exam) ? 32 : 33
  return showExamRecords(exam) ? 24 : 7
}

export const checkExamScores: Rule = (exam) => hasPassed(exam) || statusOf(exam) === 6

/** The marked paper may be shown. */
export const canShowViewDetailButton: Rule = (exam) => {
  const { paperViewRule, endTime = NaN, examRecord } = exam
  if (paperViewRule === 1) return true
  if (paperViewRule === 0) return (examRecord?.currentTime ?? NaN) > endTime
  return paperViewRule === 2 && checkExamScores(exam)
}

/** A learner who has passed doesn't get the retake button. */
export function isNotAllowRepeat(exam: ExamUserRecord, status: EntryStatus): boolean {
  return exam.isRepeat === 0 && (exam.allowExamTimes ?? 0) > 0 && isReExam(status) && checkExamScores(exam)
}

/** Kinds 3 and 4 have rules of their own for retakes and results. */
export const isSpecialKind: Rule = ({ type }) => type === 3 || type === 4

/* The rules. A comparison with a missing time or status is false. */

/** The platform's clock decides where it is known. */
const now = ({ examRecord }: ExamUserRecord): number => examRecord?.currentTime ?? platformNow()
const statusOf = ({ examRecord }: ExamUserRecord): number => examRecord?.status ?? NaN
const timesOf = ({ examedTimes }: ExamUserRecord): number => examedTimes ?? 0
const hasPassed: Rule = ({ examRegist }) => examRegist?.passStatus === 0
const attemptsLeft: Rule = (exam) => !exam.allowExamTimes || exam.allowExamTimes > timesOf(exam)
const isBetween = (time: number, from = NaN, to = NaN): boolean => time >= from && time <= to

const beforeExam: Rule = (exam) => now(exam) < (exam.startTime ?? NaN)
const afterExam: Rule = (exam) => now(exam) > (exam.endTime ?? NaN)
const processExam: Rule = (exam) => isBetween(now(exam), exam.startTime, exam.endTime)

const isSignUpType: Rule = (exam) =>
  (exam.needApplicant === 1 && timesOf(exam) === 0 && !exam.examRecord?.id) || beRejected(exam)
export const needSignUp: Rule = ({ signUp }) => !signUp?.id || signUp.status === 4
const waitApprove: Rule = ({ signUp }) => signUp?.status === 1
const beRejected: Rule = ({ signUp }) => signUp?.status === 3
const isInApplcantTimeRange: Rule = (exam) =>
  isBetween(now(exam), exam.applicantStartTime, exam.applicantEndTime)
const overApplcantTime: Rule = (exam) => now(exam) > (exam.applicantEndTime ?? NaN)

const examCanceled: Rule = ({ status }) => status === 1
const syncPaperNow: Rule = ({ status }) => status === 7
const noPaperClass: Rule = ({ paperClass }) => !paperClass
export const removedRecordInSendPersonExam: Rule = (exam) => exam.sendToCenter === 1 && !exam.examRecord?.id

const isFirstTimeToExam: Rule = (exam) => timesOf(exam) === 0
const hasExamed: Rule = (exam) => timesOf(exam) > 0
const showExamRecords: Rule = (exam) => timesOf(exam) > 1
const isReset: Rule = ({ examRecord }) => examRecord?.isReset === 1
const isFaceNewRecord: Rule = (exam) => !isReset(exam) && statusOf(exam) === 1
const currentRecordStarting: Rule = (exam) =>
  statusOf(exam) > 1 && statusOf(exam) <= 4 && !!exam.examRecord?.startTime
const currentRecordOver: Rule = (exam) => statusOf(exam) > 4
const examStarting: Rule = (exam) =>
  !!exam.examRecord?.id && !!exam.examRecord.startTime && statusOf(exam) <= 4
/** Handed in, and the result isn't ready. */
const paperProcess: Rule = (exam) => statusOf(exam) < 4 && !!exam.examRecord?.submitTime
const overExam: Rule = (exam) => currentRecordOver(exam) || hasExamed(exam) || paperProcess(exam)
const canViewDetail: Rule = (exam) => statusOf(exam) >= 5

const canExamMore: Rule = (exam) => {
  if (isSpecialKind(exam)) return attemptsLeft(exam)
  if (statusOf(exam) === 5 || !exam.examRegist || !attemptsLeft(exam)) return false
  return !hasPassed(exam) || exam.isRepeat !== 0
}

const canViewDetailImmd: Rule = (exam) => {
  const isOver = currentRecordOver(exam) || !!exam.examRecord?.submitTime
  if (isOver && exam.paperViewRule === 1) return true
  return !isSpecialKind(exam) && hasPassed(exam) && exam.paperViewRule === 2
}

const mayReviewReset: Rule = (exam) => {
  if (isSpecialKind(exam)) return exam.isShowAnswerImmed === 1 || exam.isShowAnswerImmed === 2
  return exam.paperViewRule === 1 || (exam.paperViewRule === 2 && hasPassed(exam))
}
