import type { ExamUserRecord } from '@/api/exam'
import { platformNow } from '@/commons/time/platformClock'
import { buttonsOf, entryStatuses, type EntryStatus } from './entryOffers'

type Rule = (exam: ExamUserRecord) => boolean

/** `isMyExams`: asked by the list of the learner's own exams, which shows one attempt where others speak of several. */
type Options = { isMyExams?: boolean }

export function getUserStatusOfExam(exam: ExamUserRecord, { isMyExams = false }: Options = {}): EntryStatus {
  const signUp = signUpExam(exam)
  const severalKnown = showExamRecords(exam) && !isMyExams

  if (examCanceled(exam))
    return isMyExams && canViewDetail(exam) ? entryStatuses.withdrawnWithDetails : entryStatuses.withdrawn
  if (syncPaperNow(exam)) return entryStatuses.paperBeingCopied
  if (noPaperClass(exam)) {
    if (isInApplcantTimeRange(exam) && signUp === entryStatuses.signedUp) return entryStatuses.noPaperSignedUp
    if (isInApplcantTimeRange(exam) && signUp === entryStatuses.signUpRejected)
      return entryStatuses.noPaperRejected
    return entryStatuses.noPaper
  }
  if (removedRecordInSendPersonExam(exam)) return entryStatuses.withoutRecord
  if (exam.examRecord?.score && beRejected(exam)) return entryStatuses.overWithDetails

  if (beforeExam(exam)) {
    if (hasExamed(exam) && canViewDetailImmd(exam)) return entryStatuses.details
    return signUp === entryStatuses.unconditional ? entryStatuses.notBegun : signUp
  }
  if (processExam(exam) || isReset(exam)) {
    if (signUp !== entryStatuses.unconditional && signUp !== entryStatuses.signedUp) return signUp
    if (isReset(exam)) return mayReviewReset(exam) ? viewMode(exam) : entryStatuses.resetBeforeAny
    if (overExam(exam)) {
      if (canExamMore(exam) && paperProcess(exam))
        return isSpecialKind(exam) ? entryStatuses.retakeWhileMarked : entryStatuses.beingMarked
      if (canExamMore(exam) && canViewDetailImmd(exam)) {
        if (currentRecordStarting(exam)) return entryStatuses.underWay
        return severalKnown ? entryStatuses.retakeAfterSeveral : entryStatuses.retakeOrDetails
      }
      if (paperProcess(exam)) return entryStatuses.beingMarked
      if (canViewDetailImmd(exam))
        return severalKnown ? entryStatuses.detailsOfSeveral : entryStatuses.details
    }
    if (currentRecordOver(exam) && canExamMore(exam)) return entryStatuses.retake
    if (currentRecordStarting(exam) && canExamMore(exam)) return entryStatuses.underWay
    if (isFirstTimeToExam(exam)) return examStarting(exam) ? entryStatuses.underWay : entryStatuses.mayStart
    if (isFaceNewRecord(exam)) return entryStatuses.retakeAfterSeveral
    if (overExam(exam))
      return showExamRecords(exam) ? entryStatuses.detailsOfSeveral : entryStatuses.detailsLater
    return entryStatuses.mayStart
  }
  if (afterExam(exam)) {
    if (overExam(exam) && paperProcess(exam))
      return canExamMore(exam) && isSpecialKind(exam)
        ? entryStatuses.retakeWhileMarked
        : entryStatuses.beingMarked
    if (currentRecordStarting(exam))
      return severalKnown ? entryStatuses.underWay : entryStatuses.underWayBeyondEnd
    if (exam.hasCert && statusOf(exam) > 5) return entryStatuses.certified
    if (canViewDetail(exam))
      return severalKnown ? entryStatuses.detailsOfSeveral : entryStatuses.overWithDetails
    return entryStatuses.over
  }
  return entryStatuses.unconditional
}

export const isReExam = (status: EntryStatus): boolean => !!buttonsOf[status]?.includes('retake')
export const isExamDetail = (status: EntryStatus): boolean => !!buttonsOf[status]?.includes('showDetails')
export const isContinued = (status: EntryStatus): boolean => !!buttonsOf[status]?.includes('goOn')

const { retakeWhileMarked, beingMarked, paperBeingCopied } = entryStatuses
const inProcess: EntryStatus[] = [retakeWhileMarked, beingMarked, paperBeingCopied]
/** Something comes by itself before long: a result, or a paper. */
export const isInProcess = (status: EntryStatus): boolean => inProcess.includes(status)

/** An attempt that was reset may be made again, also where no other one is left to show but its results. */
export function isGivenAnew(exam: ExamUserRecord, status: EntryStatus): boolean {
  return (
    isReset(exam) &&
    !beforeExam(exam) &&
    (status === entryStatuses.details || status === entryStatuses.detailsOfSeveral)
  )
}

/** "unconditional" where no sign-up is asked for. */
export function signUpExam(exam: ExamUserRecord): EntryStatus {
  if (!isSignUpType(exam)) return entryStatuses.unconditional
  if (needSignUp(exam)) {
    if (isInApplcantTimeRange(exam)) return entryStatuses.signUpOpen
    return overApplcantTime(exam) ? entryStatuses.signUpClosed : entryStatuses.signUpNotOpen
  }
  if (waitApprove(exam)) return entryStatuses.signUpAwaitsApproval
  return beRejected(exam) ? entryStatuses.signUpRejected : entryStatuses.signedUp
}

/** For an attempt that an administrator has reset. */
export function viewMode(exam: ExamUserRecord): EntryStatus {
  if (isFirstTimeToExam(exam)) return entryStatuses.resetBeforeAny
  if (canExamMore(exam))
    return showExamRecords(exam) ? entryStatuses.resetAfterSeveral : entryStatuses.resetAfterOne
  return showExamRecords(exam) ? entryStatuses.detailsOfSeveral : entryStatuses.details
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
