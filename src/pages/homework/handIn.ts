import { isAxiosError } from 'axios'
import {
  messageStudyTask,
  messageStudyTaskStudentOther,
  submitWork,
  type Submission,
  type Work,
} from '@/api/homework'
import { filterImgInfo } from '@/commons/filters'
import { ownId } from './ownId'
import type { KeptDraft } from './useWorkDraft'

/** What the learner has handed in for a task; null where the platform keeps no place for it. */
export async function fetchOwnSubmission(members: { taskId: string }[]): Promise<Submission | null> {
  const [place] = members
  return place ? messageStudyTaskStudentOther(place.taskId, ownId()) : null
}

/**
 * Hands in a text once. Where the answer is lost, the platform is asked what it has before anything is sent again, also
 * after a restart of the app.
 */
export async function handIn(work: Work, draft: KeptDraft): Promise<void> {
  if (!draft.isInDoubt() || !(await hasArrived(work))) {
    await draft.setInDoubt(true)
    try {
      await submitWork(work)
    } catch (failure) {
      if (isRefusal(failure)) {
        await draft.setInDoubt(false)
        throw failure
      }
      if (!(await hasArrived(work).catch(() => false))) throw failure
    }
  }
  await draft.setInDoubt(false)
  await draft.setBase(work)
}

/** The platform may have tidied the markup: title, words and the number of pictures tell the text. */
async function hasArrived(work: Work): Promise<boolean> {
  const { members } = await messageStudyTask(work.taskId)
  const submission = await fetchOwnSubmission(members)
  const words = (text: string): string => text.replace(/\s+/g, '')
  const pictures = ({ content }: Pick<Work, 'content'>): number => filterImgInfo(content).imgNum
  return (
    !!submission &&
    // It waits for its review, or has passed meanwhile.
    [1, 3].includes(submission.finishStatus ?? 0) &&
    submission.title === work.title &&
    words(submission.contentTxt) === words(work.contentTxt) &&
    pictures(submission) === pictures(work)
  )
}

/** The platform has said no. Any other failure leaves open what became of the request. */
function isRefusal(failure: unknown): boolean {
  return isAxiosError(failure) && !!failure.response && failure.response.status < 500
}
