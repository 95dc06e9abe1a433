import {
  messageStudyTask,
  messageStudyTaskStudentOther,
  submitWork,
  type Submission,
  type Work,
} from '@/api/homework'
import { ownId } from '@/commons/root'
import { sendOnce } from '@/commons/sendOnce'
import type { KeptDraft } from './useWorkDraft'
import { isSameWork } from './workText'

/** What the learner has handed in for a task; null where the platform keeps no place for it. */
export async function fetchOwnSubmission(members: { taskId: string }[]): Promise<Submission | null> {
  const [place] = members
  return place ? messageStudyTaskStudentOther(place.taskId, ownId()) : null
}

export async function handIn(work: Work, draft: KeptDraft): Promise<void> {
  await sendOnce({
    place: `homework ${work.taskId} ${JSON.stringify(work)}`,
    replaces: `homework ${work.taskId}`,
    async send() {
      await draft.keepSent(work)
      await submitWork(work)
    },
    hasArrived: () => hasArrived(work),
    isReadNext: true,
  })
  await draft.settle(work)
}

async function hasArrived(work: Work): Promise<boolean> {
  const { members } = await messageStudyTask(work.taskId)
  const submission = await fetchOwnSubmission(members)
  // It waits for its review, or has passed meanwhile.
  const isReceived = !!submission && [1, 2, 3].includes(submission.finishStatus ?? 0)
  return isReceived && isSameWork(submission, work) && picturesOf(submission) === picturesOf(work)
}

/** The platform may tidy their addresses, but the last two parts stay. */
function picturesOf({ content }: Work): string {
  const page = new DOMParser().parseFromString(content, 'text/html')
  return [...page.querySelectorAll('img')].map(({ src }) => src.split('/').slice(-2).join('/')).join()
}
