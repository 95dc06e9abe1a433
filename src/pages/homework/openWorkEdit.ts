import type { Submission } from '@/api/homework'
import { openScreen } from '@/commons/navigation/screens'
import { ownId } from '@/commons/root'
import { textOf } from './workText'

/** The learner writes: from the beginning, or from what they have handed in before. */
export async function openWorkEdit(taskId: string, submission: Submission): Promise<void> {
  const handedIn = submission.commitMemberName ? textOf(submission) : undefined
  await openScreen('workEdit', { taskId, handedIn }, { query: { memberId: ownId() } })
}
