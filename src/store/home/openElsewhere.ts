import type { RecordKind } from '@/api/records'
import { mayOpen } from '@/commons/address/mayOpen'
import { openItem } from '../openItem'
import { findRecords } from './findRecords'

/** Subjects and activities on other sites: only their records know the address. */
export async function openElsewhere(kind: RecordKind, id: string): Promise<unknown> {
  const url = (await findRecords(kind, [id])).get(id)?.url
  return mayOpen(url) && openItem({ kind: kind === 'outside' ? 'outsideActivity' : 'outside', id, url })
}
