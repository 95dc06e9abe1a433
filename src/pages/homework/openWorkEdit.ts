import type { Submission } from '@/api/homework'
import { openScreen } from '@/commons/navigation'
import { ownId } from './ownId'

/** The learner writes: from the beginning, or from what they have handed in before. */
export async function openWorkEdit(taskId: string, submission: Submission | null | undefined): Promise<void> {
  const { title, content, contentTxt } = submission ?? {}
  const handedIn = submission?.commitMemberName
    ? { title: title!, content: content!, contentTxt: contentTxt! }
    : undefined
  await openScreen('workEdit', { taskId, handedIn }, { query: { memberId: ownId() } })
}
