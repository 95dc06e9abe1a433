import { isAxiosError } from 'axios'
import { ref } from 'vue'
import {
  messageStudyTask,
  messageStudyTaskStudentOther,
  submitWork,
  type Submission,
  type Work,
} from '@/api/homework'
import { ownId } from './ownId'
import { isSameWork, type KeptDraft } from './useWorkDraft'

/** Grows with each homework that has arrived: the learner may be back at its task by then. */
export const handIns = ref(0)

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
    await draft.send(work)
    try {
      await submitWork(work)
    } catch (failure) {
      const isRefused = isRefusal(failure)
      if (isRefused) await draft.settle()
      if (isRefused || !(await hasArrived(work).catch(() => false))) throw failure
    }
  }
  await draft.settle(work)
  handIns.value += 1
}

async function hasArrived(work: Work): Promise<boolean> {
  const { members } = await messageStudyTask(work.taskId)
  const submission = await fetchOwnSubmission(members)
  // It waits for its review, or has passed meanwhile.
  return !!submission && [1, 3].includes(submission.finishStatus ?? 0) && isSameWork(submission, work)
}

/** The platform has said no. Any other failure leaves open what became of the request. */
function isRefusal(failure: unknown): boolean {
  return isAxiosError(failure) && !!failure.response && failure.response.status < 500
}
