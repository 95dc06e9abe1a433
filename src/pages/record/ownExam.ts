import type { MyExam } from '@/api/record/activities'
import { isOwn } from '@/store/record/isOwn'

/* What a learner's own exam says about itself. A comparison with a missing time or status is false. */

const underReview = 1

/** The place of its word in the texts; undefined: there is none. It stands where no score does. */
export function examState(exam: MyExam): 0 | 1 | 2 | 3 | 4 | 5 | undefined {
  const { startTime = NaN, endTime = NaN, currentTime: now = NaN, examRegist } = exam
  const { status = NaN, examTimes = 0 } = examRegist
  if (status === underReview) return 2
  if (now < startTime) return 1
  if (now > startTime && now < endTime && status === 3) return 0
  // It stands for a sign-up that was refused, and for a paper that nobody has marked yet.
  if (status === 7) return examTimes > 0 ? 5 : 3
  return status > 6 ? 4 : undefined
}

/** What can be done with it right in the list. */
export function examAction(exam: MyExam): 'cancelSignUp' | 'retake' | undefined {
  if (!isOwn(exam.examRegist.memberId)) return undefined
  if (exam.examRegist.status === underReview) return 'cancelSignUp'
  return !exam.isRepeat && mayRetake(exam) ? 'retake' : undefined
}

/** Kinds 3 and 4 were given to certain learners. `passStatus` 0 stands for passed, 1 for not passed. */
function mayRetake({ type, paperClass, examRegist, ...exam }: MyExam): boolean {
  const { status = NaN, passStatus, examTimes = 0, isReset } = examRegist
  if (!paperClass) return false
  const isGiven = type === 3 || type === 4
  if (!isGiven && ([4, 6, 7].includes(status) || (passStatus === 0 && exam.isRepeat === 0))) return false
  if (isReset === 1) return true

  const { allowExamTimes = 0, currentTime = NaN, endTime = NaN } = exam
  const hasAttemptsLeft = allowExamTimes === 0 || allowExamTimes > examTimes
  const isOpen = !(currentTime > endTime)
  return hasAttemptsLeft && isOpen && ((isGiven ? status >= 7 : passStatus === 1) || isScored(examRegist))
}

/** Signed up anew after a result. */
function isScored({ status, beforeStatus = NaN, topScore }: MyExam['examRegist']): boolean {
  return status === 3 && (topScore !== null || beforeStatus >= 7 || beforeStatus === 5)
}

/** Hundredths as points. */
export const pointsOf = (hundredths: number): string => String(hundredths / 100)
