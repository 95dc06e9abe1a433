import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'

const paths = { defaultlist: 'api/v1/human/member-superior' }

/** Somebody who reports to the member. */
export type Subordinate = { id?: string; memberName: string; organizationName?: string }

/** Without a `name`, all of them. */
export async function getSubordinateList(query: {
  page: number
  pageSize: number
  name?: string
}): Promise<Page<Subordinate & { id: string }>> {
  const answer = await request.get<{ items?: Subordinate[] | null; recordCount?: number } | null>(
    paths.defaultlist,
    query,
  )
  // Not every firm's platform tells an id.
  const items = (answer?.items ?? []).map((person, index) => ({
    ...person,
    id: person.id ?? `${query.page} ${index}`,
  }))
  return { items, recordCount: answer?.recordCount ?? 0 }
}
