import { fetchUserRecord } from '@/api/exam'
import { ownId } from '@/commons/root'
import { readText, removeStored, writeText } from '@/commons/storage'

/*
 * Opening a paper begins an attempt, or goes on with one. So the entry check comes first, which may ask for codes, and
 * gives a pass for one visit to the paper. A reload keeps the pass; leaving the paper or the end of the attempt takes
 * it. Who comes without a pass, by a link or the browser's own buttons, is led to the exam's page.
 */

/** As long as no attempt is known, the pass is good for any. */
const anyAttempt = 'any'
/** For phones whose storage is full. */
const passes = new Map<string, string>()

const keyOf = (examId: string): string => `app.exam.pass-${examId}-${ownId()}`

export function givePass(examId: string, recordId = anyAttempt): void {
  passes.set(keyOf(examId), recordId)
  writeText(keyOf(examId), recordId, 'sessionStorage')
}

export function takePass(examId: string): void {
  passes.delete(keyOf(examId))
  removeStored(keyOf(examId), 'sessionStorage')
}

/** Rejects without a network. */
export async function hasPass(examId: string): Promise<boolean> {
  const recordId = passes.get(keyOf(examId)) ?? readText(keyOf(examId), 'sessionStorage')
  if (!recordId || recordId === anyAttempt) return !!recordId
  return isUnderWay(examId, recordId)
}

/** To be asked before the paper is read: once the attempt is over, the platform would begin another one. */
export async function isUnderWay(examId: string, recordId: string): Promise<boolean> {
  const { examRecord: latest } = await fetchUserRecord(examId)
  if (!latest?.id) throw new Error('The platform doesn’t say where the attempt stands.')
  const isReset = latest.isReset === 1 && latest.status === 1
  return latest.id === recordId && !latest.submitTime && !isReset && (latest.status ?? 0) <= 4
}
