import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'

const paths = { defaultlist: 'api/v1/human/member-superior' }

/** Somebody who reports to the member. */
export type Subordinate = { id?: string; memberName: string; organizationName?: string }

/** Without a `name`, all of them. */
export function getSubordinateList(query: {
  page: number
  pageSize: number
  name?: string
}): Promise<Page<Subordinate & { id: string }>> {
  // Not every firm's platform tells an id.
  const withId = (person: Subordinate, at: number) => ({ ...person, id: person.id ?? `${query.page} ${at}` })
  return request.page(paths.defaultlist, query, withId)
}
