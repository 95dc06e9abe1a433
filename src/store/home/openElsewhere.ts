import type { SummaryKind } from '@/api/summaries'
import { mayOpen } from '@/commons/address/mayOpen'
import { findById } from '@/commons/lists/findById'
import { askHere } from '@/commons/navigation/askHere'
import { openAsLearner } from '../openAfterSignIn'
import { openItem } from '../openItem'
import { findSummaries } from './findSummaries'

/** Subjects and activities on other sites that the home page promotes: only their records know the address. */
export function openElsewhere(kind: SummaryKind, id: string): Promise<unknown> {
  return openAsLearner(async () => {
    const { url } = findById(await askHere(() => findSummaries(kind, [id])), id) ?? {}
    if (!mayOpen(url)) return undefined
    return openItem(
      kind === 'outside'
        ? { kind: 'outsideActivity', id, url, getsSession: true }
        : { kind: 'outside', id, url },
    )
  })
}
