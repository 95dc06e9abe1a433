import {
  getApprovalDesc,
  ifExistTask,
  type ApprovalRecord,
  type ApprovalStatus,
} from '@/api/centre/approvals'
import { Setback } from '@/commons/failure'
import { ownId } from '@/commons/root'
import { sendForGood } from '@/commons/sendOnce'
import { myApproval as texts } from './i18n/myApproval'

/** A request as the member sees it. */
export type ShownRequest = ApprovalRecord & {
  /** It waits for this member's word. Missing for whoever doesn't decide about it. */
  isWaiting?: boolean
}

/** How it stands now. */
async function fetchAgain(id: string, shown: ShownRequest): Promise<ShownRequest | null> {
  const waits = shown.isWaiting === undefined ? undefined : ifExistTask(id, ownId())
  const [record, isWaiting] = await Promise.all([getApprovalDesc(id), waits])
  return record && { ...record, isWaiting }
}

/**
 * Sends a decision or a withdrawal once, and only while the request stands where the member has seen it: somebody may
 * have been faster, and a second word would count for the next step. `leadsTo`: how the request may stand afterwards. False: an
 * earlier try counts, with another opinion.
 */
export function settleRequest(
  id: string,
  shown: ShownRequest,
  leadsTo: readonly ApprovalStatus[],
  opinion: string,
  send: () => Promise<void>,
): Promise<boolean> {
  return sendForGood({
    place: `request ${id} ${leadsTo.join()}`,
    content: opinion,
    async send() {
      if (hasMovedOn(shown, await fetchAgain(id, shown))) throw new Setback(texts.movedOn)
      await send()
    },
    async hasArrived() {
      const now = await fetchAgain(id, shown)
      return !!now && leadsTo.includes(now.status) && hasMovedOn(shown, now)
    },
    isReadNext: true,
  })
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
