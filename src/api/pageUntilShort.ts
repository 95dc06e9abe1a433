import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

/** A page of a list that the platform doesn't count: a short page is the last one. */
export async function pageUntilShort<Row>(
  path: string,
  query: PageQuery & Record<string, string | number>,
): Promise<Page<Row>> {
  const { items } = await request.page<Row>(path, query)
  return { items, recordCount: items.length < query.pageSize ? 0 : Infinity }
}
