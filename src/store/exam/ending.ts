import { fetchAttempts, fetchScoreDetail, type AnswerImage } from '@/api/exam'
import { wholeList } from '@/api/wholeList'
import { isRefusal } from '@/commons/failure'
import type { UnsentAnswer } from './answerCache'

/* What has become of an attempt that is over, where the phone still had something for it. */

/** Answers that don't count. */
export type LostAnswers = {
  count: number
  /** Else nobody can say, and they may have arrived. */ isSure: boolean
}

/** From here, from another phone or by the platform itself; undefined where nobody can say. One that was reset isn't. */
export async function isHandedIn(examId: string, recordId: string): Promise<boolean | undefined> {
  try {
    const attempts = await wholeList((page, pageSize) => fetchAttempts(examId, page, pageSize))
    const attempt = attempts.find(({ id }) => String(id) === String(recordId))
    return !!attempt && attempt.status > 1 && (!!attempt.submitTime || attempt.status > 4)
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    return undefined
  }
}

/** Of these answers. Where nobody can say, a hand-in from here has taken along what was answered before it. */
export async function lostOf(
  answers: UnsentAnswer[],
  recordId: string,
  handedInAt = -1,
): Promise<LostAnswers | undefined> {
  const missing = await missingOf(answers, recordId)
  const lost = missing ?? answers.filter(({ time = 0 }) => time > handedInAt)
  return lost.length ? { count: lost.length, isSure: !!missing } : undefined
}

/** The answers that the attempt doesn't have. Undefined: nobody can say. */
async function missingOf(answers: UnsentAnswer[], recordId: string): Promise<UnsentAnswer[] | undefined> {
  if (!answers.length) return []
  const exam = await fetchScoreDetail({ examRecordId: recordId }).catch((failure: unknown) => {
    if (!isRefusal(failure)) throw failure
  })
  const questions = (exam?.paper?.questions ?? []).flatMap((question) => [question, ...(question.subs ?? [])])
  if (!questions.some(({ answerRecord }) => answerRecord)) return undefined
  const arrived = new Map(questions.map(({ id, answerRecord }) => [id, textOf(answerRecord)]))
  return answers.filter((answer) => arrived.get(answer.questionId) !== textOf(answer))
}

/** To be compared, with its photos. */
function textOf(given: { answer?: string | null; answerImageList?: AnswerImage[] | null } = {}): string {
  const { answer, answerImageList } = given
  return [answer ?? '', ...(answerImageList ?? []).map(({ attachmentId }) => attachmentId)].join()
}
