import type { SummaryKind } from '@/api/summaries'
import { mayOpen } from '@/commons/address/mayOpen'
import { stillHere } from '@/commons/navigation/stillHere'
import { openItem } from '../openItem'
import { findSummaries } from './findSummaries'

/** Subjects and activities on other sites: only their records know the address. */
export async function openElsewhere(kind: SummaryKind, id: string): Promise<unknown> {
  const isHere = stillHere()
  const url = (await findSummaries(kind, [id])).get(id)?.url
  if (!isHere() || !mayOpen(url)) return undefined
  return openItem({ kind: kind === 'outside' ? 'outsideActivity' : 'outside', id, url })
}
