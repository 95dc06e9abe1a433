import type { Page } from '@/commons/lists/usePagedList'

/** Every row of a list that has to be known whole, however many pages it takes. */
export async function wholeList<Row extends { id: string }>(
  fetchPage: (page: number, pageSize: number) => Promise<Page<Row>>,
  pageSize = 200,
): Promise<Row[]> {
  const rows = new Map<string, Row>()
  for (let page = 1; ; page += 1) {
    const { items, recordCount } = await fetchPage(page, pageSize)
    for (const row of items) rows.set(row.id, row)
    if (!items.length || rows.size >= recordCount) return [...rows.values()]
  }
}
