import type { Page } from '@/commons/usePagedList'

const pageSize = 200

/** Every row of a list that has to be known whole, however many pages it takes. */
export async function wholeList<Row extends { id: string }>(
  fetchPage: (page: number, pageSize: number) => Promise<Page<Row>>,
): Promise<Row[]> {
  const rows = new Map<string, Row>()
  for (let page = 1; ; page += 1) {
    const { items } = await fetchPage(page, pageSize)
    for (const row of items) rows.set(row.id, row)
    if (items.length < pageSize) return [...rows.values()]
  }
}
