import type { SummaryKind } from '@/api/summaries'
import { mayOpen } from '@/commons/address/mayOpen'
import { askHere } from '@/commons/navigation/askHere'
import { openTapped } from '../openAfterSignIn'
import { openItem } from '../openItem'
import { findSummaries } from './findSummaries'

/** Subjects and activities on other sites: only their records know the address. */
export function openElsewhere(kind: SummaryKind, id: string): Promise<unknown> {
  return openTapped(async () => {
    const { url } = (await askHere(() => findSummaries(kind, [id]))).get(id) ?? {}
    return mayOpen(url) && openItem({ kind: kind === 'outside' ? 'outsideActivity' : 'outside', id, url })
  })
}
