import {
  getProfileLeavelist,
  setProfileLeaveState,
  type LeaveDecision,
  type LeaveRequest,
} from '@/api/class/sessions'
import { JustChanged } from '@/commons/lists/justChanged'
import { sendOnce } from '@/commons/sendOnce'

const decisions = new JustChanged<LeaveRequest>()
export const withDecision = (request: LeaveRequest): LeaveRequest => decisions.upToDate(request.id, request)

/** `signId`: the session from which leave is asked. */
export async function decideLeave(
  { fullName }: LeaveRequest,
  signId: string,
  decision: LeaveDecision,
): Promise<void> {
  const { id, leaveStatus, refuseReason } = decision
  await sendOnce({
    place: `decision on leave ${id} ${leaveStatus} ${refuseReason}`,
    replaces: `decision on leave ${id}`,
    send: () => setProfileLeaveState(decision),
    async hasArrived() {
      const { items } = await getProfileLeavelist(signId, { page: 1, pageSize: 200, fullName })
      return items.some((known) => known.id === id && known.leaveStatus === leaveStatus)
    },
  })
  decisions.note(id, (request) => ({ ...request, leaveStatus }))
}
