import {
  noteAttemptOver,
  submitPaper,
  type Submission,
  type SubmitAnswer,
  type SubmitDetailType,
} from '@/api/exam'
import { errorCodeOf } from '@/commons/failure'
import { getExplorerInfo } from '@/commons/kit'
import { startPlugin } from '@/commons/plugin'
import type { RequestOptions } from '@/commons/request'
import type { UnsentAnswer } from './answerCache'
import { beginSend, endSend, settledBy } from './sends'
import type { HandInReason } from './sittingScreen'

const detailTypes: Record<HandInReason | 'saved', SubmitDetailType> = {
  saved: 1,
  learner: 2,
  timeUp: 3,
  administrator: 4,
  switches: 5,
  faceCheck: 2,
}

/** The last hand-in that went out, until it is known what has become of it. It says how to tell that it has arrived. */
export type SentHandIn = {
  recordId: string
  reason: HandInReason
  /** Platform's time. What was changed later isn't part of it. */
  time: number
  /** By the phone's clock: so long it may still arrive. */
  until: number
  isSubjective: boolean
  lostPhotos: number
}

/** Answers on their way to the platform: saved, or handed in for a reason. */
export function submissionOf(
  reason: HandInReason | 'saved',
  examId: string,
  examRecordId: string,
  answers: UnsentAnswer[],
  questions: { of: number; answered: number },
  lastCacheTime: number | undefined,
): Submission {
  return {
    examId,
    examRecordId,
    submitType: reason === 'saved' ? 'Auto' : 'Hand',
    clientVersion: clientVersion(),
    lastCacheTime,
    noAnswerCount: questions.of - questions.answered || '',
    answeredCount: questions.answered || '',
    clientType: 2,
    answerRecords: answers.map(({ questionId, answer, answerImageList }) => ({
      questionId,
      answer,
      answerImageList,
    })),
    submitDetailType: detailTypes[reason],
  }
}

/** The attempt was handed in before, here or elsewhere: the platform takes nothing more of it. */
export function saysItIsOver(failure: unknown): boolean {
  return errorCodeOf(failure) === '30149'
}

/** `settled`: the answers that stand with the platform for good. The others have to be sent once more. */
export async function sendSubmission(
  submission: Submission,
  answers: UnsentAnswer[],
  options?: RequestOptions,
): Promise<{ answer: SubmitAnswer; settled: UnsentAnswer[] }> {
  const send = beginSend(answers)
  try {
    const answer = await submitPaper(submission, options)
    endSend(send)
    if (endsAttempt(submission, answer)) noteAttemptOver(submission.examRecordId)
    return { answer, settled: settledBy(send, answers) }
  } catch (failure) {
    if (errorCodeOf(failure)) endSend(send)
    if (saysItIsOver(failure)) noteAttemptOver(submission.examRecordId)
    throw failure
  }
}

/** Where questions have changed, the learner may be asked anew, unless nobody can answer any more. */
function endsAttempt({ submitType, submitDetailType }: Submission, { status }: SubmitAnswer): boolean {
  const isFinal = [detailTypes.timeUp, detailTypes.administrator].includes(submitDetailType)
  return status === 2 || (submitType === 'Hand' && (status === 1 || (status === 3 && isFinal)))
}

/** The ids that an answer names where questions have changed. */
export function changedIdsOf(content: string | undefined): string[] {
  try {
    return (JSON.parse(content || '[]') as (string | number)[]).map(String)
  } catch (error) {
    console.error(error)
    return []
  }
}

/** The phone, or else the browser, as the platform notes it. */
function clientVersion(): string {
  const device = startPlugin('getDeviceItem')
  if (!device) return ''
  const { model, manufacturer } = device
  if (model && manufacturer) return `${model}/${manufacturer}`
  const { type, version } = getExplorerInfo()
  return `${type}/${version}`
}
