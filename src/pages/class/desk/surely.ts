import { isGone, isRefusal } from '@/commons/failure'

/**
 * For what must reach the platform once. Where an answer was lost, it looks whether the platform has it all the same,
 * also before the next try.
 */
export function surely<Values extends unknown[]>(
  send: (...values: Values) => Promise<unknown>,
  hasArrived: (...values: Values) => Promise<boolean>,
): (...values: Values) => Promise<void> {
  let isInDoubt = false
  return async (...values) => {
    if (!isInDoubt || !(await hasArrived(...values))) {
      try {
        await send(...values)
      } catch (failure) {
        isInDoubt = !isRefusal(failure)
        if (!isInDoubt || !(await hasArrived(...values).catch(() => false))) throw failure
      }
    }
    isInDoubt = false
  }
}

/** What is gone already counts as deleted: the answer to an earlier try may have been lost. */
export async function surelyDeleted(deletion: Promise<void>): Promise<void> {
  try {
    await deletion
  } catch (failure) {
    if (!isGone(failure)) throw failure
  }
}
