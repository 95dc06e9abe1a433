import { isGone } from '@/commons/failure'

/** What is gone already counts as deleted: the answer to an earlier try may have been lost. */
export async function surelyDeleted(deletion: Promise<unknown>): Promise<void> {
  try {
    await deletion
  } catch (failure) {
    if (!isGone(failure)) throw failure
  }
}
