import type { AttemptRules, ExamAttempt, ExamUserRecord } from '@/api/exam'
import { platformNow } from '@/commons/time/platformClock'
import { pointsOf } from './paper'

/* What a learner sees of attempts that lie behind them, and whether another one waits. */

/** Stands in place of a score that isn't there, or isn't to be seen yet. */
const noScore = '-'

/** The best score, for a learner with one attempt behind them; empty where there is nothing to tell. */
export function topScoreText(exam: ExamUserRecord): string {
  const { examedTimes = 0, examRecord: latest, examRegist } = exam
  const isUnderWay = !!latest?.id && !!latest.startTime && (latest.status ?? 0) <= 4
  if (examedTimes !== 1 || !examRegist || isUnderWay || latest?.status === 5) return ''
  return isHidden(exam, latest?.currentTime) ? noScore : String(pointsOf(examRegist.topScore ?? 0))
}

export function attemptScoreText({ exam = {}, score, status, currentTime }: ExamAttempt): string {
  if (exam.showAnswerRule === -1 || status === 5 || score == null) return noScore
  // Exams of a course, a subject or a class tell their scores at once.
  return !isOfCourse(exam) && isHidden(exam, currentTime) ? noScore : String(pointsOf(score))
}

/** An attempt's marked paper may be opened. */
export function mayReview(exam: AttemptRules): boolean {
  const { paperViewRule, examRegist, endTime = NaN } = exam
  if (!isOfCourse(exam)) return true
  if (paperViewRule === 0) return platformNow() > endTime
  if (paperViewRule === 1) return (examRegist?.examTimes ?? 0) > 0
  return paperViewRule === 2 && examRegist?.passStatus === 0
}

/**
 * What the list of attempts offers below itself; exams of their own have a page for that. Where the platform doesn't
 * tell whether an exam is one of those, it isn't, here alone: a course or a class that shows the exam has no other way
 * in.
 */
export function nextAttempt(exam: AttemptRules): 'start' | 'goOn' | 'retake' | undefined {
  const { sourceType, examRegist: { status = 0 } = {} } = exam
  if (sourceType === 1 || status === 7 || isUsedUp(exam)) return undefined
  if (!status) return 'start'
  return status === 4 || status === 6 ? 'goOn' : 'retake'
}

/** The last attempt was failed: where another one would be offered, the list says so. Marks may still change that. */
export function hasNoneLeft(exam: AttemptRules, attempts: readonly Pick<ExamAttempt, 'status'>[]): boolean {
  const isFailed = exam.examRegist?.passStatus !== 0 && attempts.every(({ status }) => status > 5)
  return exam.sourceType !== 1 && isUsedUp(exam) && isFailed
}

const isUsedUp = ({ allowExamTimes = 0, examRegist }: AttemptRules): boolean =>
  allowExamTimes > 0 && (examRegist?.examTimes ?? 0) >= allowExamTimes

const isOfCourse = ({ sourceType = 1 }: AttemptRules): boolean => sourceType > 1

function isHidden(exam: AttemptRules, now = platformNow()): boolean {
  if (exam.showAnswerRule === -1) return true
  if (exam.isShowAnswerImmed === 0) return (exam.endTime ?? 0) > now
  return exam.isShowAnswerImmed === 2 && exam.examRegist?.passStatus !== 0
}
