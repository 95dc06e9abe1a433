import {
  fetchPaper,
  fetchUserRecord,
  type ExamUserRecord,
  type FacePhoto,
  type PaperAnswer,
} from '@/api/exam'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { forSameLearner } from '@/commons/session/sameLearner'
import { wayLeft } from '@/commons/storage/sentInDoubt'
import { entryTexts } from './entryTexts'
import type { SentHandIn } from './submission'

/*
 * The platform begins an attempt by giving its paper. So nobody asks for a paper but here: for a new attempt only after
 * the learner's tap, else for one that is known to be under way.
 */

/**
 * `brokenOff`: a mishap has closed it. The learner may go on with it, but it can't be told from one that was handed in
 * since: nothing reads its paper by itself.
 */
export type Standing = 'underWay' | 'brokenOff' | 'over'

/** One that the platform has made for the learner is under way, too, though it hasn't begun. */
type Attempt = { id: string; standing: Standing; hasBegun: boolean }

export async function latestAttempt(examId: string): Promise<Attempt | undefined> {
  const { examRecord } = await forSameLearner(fetchUserRecord(examId))
  if (!examRecord?.id) return undefined
  return { id: examRecord.id, standing: standingBy(examRecord), hasBegun: !!examRecord.startTime }
}

export function standingBy({
  status,
  submitTime,
  isReset,
}: NonNullable<ExamUserRecord['examRecord']>): Standing {
  if ((status && status > 4) || (isReset === 1 && status === 1) || (submitTime && status !== 4)) return 'over'
  return submitTime ? 'brokenOff' : 'underWay'
}

export async function standingOf(examId: string, recordId: string): Promise<Standing> {
  const latest = await latestAttempt(examId)
  if (!latest) throw new Error('The platform doesn’t say where the attempt stands.')
  return String(latest.id) === String(recordId) ? latest.standing : 'over'
}

type Asked = {
  photo?: FacePhoto
  /** The last hand-in that went out. What is asked for before it has arrived may be the next attempt's paper. */
  handIn?: SentHandIn
  /** The learner has just tapped. Where no attempt is known, one may begin. */
  byTap?: boolean
}

export type Reading = {
  /** `followed`: it ended in the moment before its paper was read, and that has begun the next one. */
  standing: Standing | 'followed'
  /** Missing where nobody may ask for it now. */
  exam?: PaperAnswer
}

export async function readPaper(
  examId: string,
  recordId: string | undefined,
  { photo, handIn, byTap }: Asked,
): Promise<Reading> {
  const standing = recordId ? await standingOf(examId, recordId) : 'underWay'
  const mayAsk = byTap ? standing !== 'over' : !!recordId && standing === 'underWay'
  if (!mayAsk || wayLeft(handIn)) return { standing }
  const exam = await fetchPaper(examId, photo)
  const { id } = exam.examRecord ?? {}
  const isOther = !!recordId && !!id && String(id) !== String(recordId)
  return isOther ? { standing: 'followed' } : { standing, exam }
}

/** Its clock runs, and the learner doesn't know. Ends when they have chosen. */
export function tellOfNextAttempt(examId: string, name: string | undefined): Promise<void> {
  return leadToExam(examId, name, entryTexts.nextHasBegun)
}

/** To the exam's own page, from wherever the learner is. */
export async function leadToExam(examId: string, name: string | undefined, message: string): Promise<void> {
  const wantsTo = await showMessageBox({
    message,
    mustRead: true,
    cancel: true,
    confirmText: entryTexts.actions.goOn,
    cancelText: entryTexts.gotIt,
    ...(name && { title: name }),
  })
  if (wantsTo) await openScreen('activity-basic-exam', { id: examId })
}
