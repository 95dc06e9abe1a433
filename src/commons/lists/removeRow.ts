import { isGone, isRefusal, showFailure } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { showToast } from '@/commons/toast'
import type { PagedList } from './usePagedList'

/**
 * Gives up or deletes what a row stands for. It goes at once, and comes back where the platform doesn't do it.
 *
 *     removeRow(list, row, { asks: texts.sure, send: () => giveUpCourse(row.id), says: texts.givenUp })
 */
export async function removeRow<Row extends { id: string }>(
  list: PagedList<Row>,
  { id }: Row,
  { asks, send, says }: { asks: string; send: () => Promise<unknown>; says: string },
): Promise<void> {
  if (!(await showMessageBox({ message: asks, cancel: true }))) return
  const putBack = list.remove(id)
  try {
    await send()
  } catch (failure) {
    if (!isGone(failure)) {
      putBack()
      const reading = list.refresh()
      // An answer may be lost on its way: the list itself tells what the platform has done.
      const isDone = !isRefusal(failure) && (await reading) && !list.rows.value.some((row) => row.id === id)
      if (!isDone) return showFailure(failure)
    }
  }
  // Only now does the platform know of it.
  list.remove(id)
  showToast(says)
  void list.refresh()
}
