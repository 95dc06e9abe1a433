import type { SummaryKind } from '@/api/summaries'
import { mayOpen } from '@/commons/address/mayOpen'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { openItem } from '../openItem'
import { findSummaries } from './findSummaries'

/** Subjects and activities on other sites: only their records know the address. */
export async function openElsewhere(kind: SummaryKind, id: string): Promise<unknown> {
  const isWanted = stillWanted()
  const url = (await findSummaries(kind, [id])).get(id)?.url
  if (!isWanted() || !mayOpen(url)) return undefined
  return openItem({ kind: kind === 'outside' ? 'outsideActivity' : 'outside', id, url })
}
