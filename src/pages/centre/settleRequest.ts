import { getApprovalDesc, ifExistTask, type ApprovalRecord } from '@/api/centre/approvals'
import { isRefusal, Setback } from '@/commons/failure'
import { root } from '@/commons/root'
import { myApproval as texts } from './i18n/myApproval'

/** A request as the member sees it. */
export type ShownRequest = ApprovalRecord & {
  /** It waits for this member's word. */
  isWaiting: boolean
}

export async function fetchRequest(id: string): Promise<ShownRequest | null> {
  const memberId = root.global.currentUser?.id ?? ''
  const [record, isWaiting] = await Promise.all([getApprovalDesc(id), ifExistTask(id, memberId)])
  return record && { ...record, isWaiting }
}

/**
 * Sends a decision or a withdrawal once, and only while the request stands where the member has seen it: somebody may
 * have been faster, and so may their own last word, whose answer was lost. A second one would count for the next step.
 */
export async function settleRequest(
  id: string,
  shown: ShownRequest,
  send: () => Promise<void>,
): Promise<void> {
  if (hasMovedOn(shown, await fetchRequest(id))) throw new Setback(texts.movedOn)
  try {
    await send()
  } catch (failure) {
    const hasArrived = !isRefusal(failure) && hasMovedOn(shown, await fetchRequest(id).catch(() => shown))
    if (!hasArrived) throw failure
  }
}

function hasMovedOn(shown: ShownRequest, now: ShownRequest | null): boolean {
  return (
    now?.status !== shown.status || now.isWaiting !== shown.isWaiting || reachedBy(now) !== reachedBy(shown)
  )
}

/** How many hands it has come to. */
function reachedBy({ nodes }: ApprovalRecord): number {
  return nodes.filter(({ taskId }) => taskId).length
}
