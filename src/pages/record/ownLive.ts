/*
 * Offers the actions that a broadcast's status allows, and carries out editing, withdrawing and
 * publishing. The list's own row decides what is offered, but a handler first fetches the status
 * anew through isStillPossible, and both steps read the same table, tooLateAt. Withdrawing and
 * publishing then ask for confirmation, send the request through change and refresh the list,
 * whether the request succeeded or not.
 */
import { fetchLiveStatus } from '@/api/live'
import { genseeCancel, genseeRelease, type OwnLive, type OwnLiveStatus } from '@/api/record/activities'
import { showFailure } from '@/commons/failure'
import type { PagedList } from '@/commons/lists/usePagedList'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { stillHere } from '@/commons/navigation/stillHere'
import { sendOnce } from '@/commons/sendOnce'
import { showToast } from '@/commons/toast'
import { recordStrings } from './i18n/records'

/* What lecturers do with their own broadcasts. */

export type LiveAction = 'edit' | 'withdraw' | 'publish' | 'share'

/**
 * Also stands in where the platform returns no status, so a broadcast that isn't found is refused
 * for all four actions.
 */
const deleted = 5
/**
 * The statuses at which an action is refused. At status 4, for example, editing and publishing are
 * still possible, withdrawing and sharing aren't.
 */
const tooLateAt: Record<LiveAction, OwnLiveStatus[]> = {
  edit: [2, 3, deleted],
  withdraw: [2, 3, 4, deleted],
  publish: [1, 2, 3, deleted],
  share: [3, 4, deleted],
}

/** What the list offers. A broadcast made at a desk can only be published here. */
export function liveActionsOf({
  status,
  createTerminal,
}: Pick<OwnLive, 'status' | 'createTerminal'>): LiveAction[] {
  const actions = Object.keys(tooLateAt) as LiveAction[]
  return actions.filter((action) => {
    if (tooLateAt[action].includes(status)) return false
    // With createTerminal 1 nothing but publishing can be left. Withdrawing at status 0 is ruled
    // out here and not in the table, so isStillPossible doesn't check for it.
    return action === 'publish' || (createTerminal !== 1 && !(action === 'withdraw' && status === 0))
  })
}

/**
 * Asks the platform whether the action still makes sense, for the list may be out of date. If not, the learner has been
 * told so, or has left the list.
 */
export async function isStillPossible(action: LiveAction, { id }: OwnLive): Promise<boolean> {
  const texts = recordStrings.myGensee
  // Taken before the request, so that isHere can tell afterwards whether the learner has left
  // meanwhile.
  const isHere = stillHere()
  let status: OwnLiveStatus
  try {
    status = (await masked(() => fetchLiveStatus(id))) ?? deleted
  } catch (failure) {
    showFailure(failure, texts.statusUnknown)
    return false
  }
  if (!isHere()) return false
  if (!tooLateAt[action].includes(status)) return true
  const reasons: Partial<Record<number, string>> = texts.summaryParams
  // A refused publish says that it is published already, unless the broadcast is deleted; the
  // other actions name the reason for their status, with the same text as a fallback.
  showToast((status === deleted || action !== 'publish' ? reasons[status] : undefined) ?? texts.isPublished)
  return false
}

export async function editLive(live: OwnLive): Promise<void> {
  if (await isStillPossible('edit', live))
    await openScreen('activity-create-gensee', { type: 'edit', id: live.id })
}

export async function withdrawLive(live: OwnLive, list: PagedList<OwnLive>): Promise<void> {
  const { askToWithdraw, withdrawn } = recordStrings.myGensee
  if (!(await isStillPossible('withdraw', live)) || !(await asks(askToWithdraw(live.subject)))) return
  await change(live, 'withdraw', () => genseeCancel(live)).then(() => showToast(withdrawn), showFailure)
  await list.refresh()
}

export async function publishLive(live: OwnLive, list: PagedList<OwnLive>): Promise<void> {
  const { askToPublish, published, notPublished } = recordStrings.myGensee
  if (!(await isStillPossible('publish', live)) || !(await asks(askToPublish(live.subject)))) return
  await change(live, 'publish', () => genseeRelease(live)).then(
    () => showToast(published),
    (failure) => showFailure(failure, notPublished),
  )
  await list.refresh()
}

/**
 * The statuses that prove a request has taken effect. A missing status counts as deleted, which is
 * in neither list and so proves nothing.
 */
const doneAt: Record<'withdraw' | 'publish', OwnLiveStatus[]> = { withdraw: [4], publish: [1, 2] }

function change({ id }: OwnLive, action: keyof typeof doneAt, send: () => Promise<void>): Promise<unknown> {
  const hasArrived = async (): Promise<boolean> =>
    doneAt[action].includes((await fetchLiveStatus(id)) ?? deleted)
  return masked(() => sendOnce({ place: `${action} broadcast ${id}`, send, hasArrived }))
}

const asks = (message: string): Promise<boolean> => showMessageBox({ message, cancel: true })
