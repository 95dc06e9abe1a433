import type { Submission } from '@/api/homework'
import { openScreen } from '@/commons/navigation'

/** The learner writes: from the beginning, or from what they have handed in before. */
export async function openWorkEdit(
  taskId: string,
  memberId: string,
  submission: Submission | null | undefined,
): Promise<void> {
  const { title, content, contentTxt } = submission ?? {}
  const handedIn = submission?.commitMemberName
    ? { title: title!, content: content!, contentTxt: contentTxt! }
    : undefined
  await openScreen('workEdit', { taskId, handedIn }, { query: { memberId } })
}
