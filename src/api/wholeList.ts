import { joinRows, type Page } from '@/commons/lists/usePagedList'

/** Every row of a list that has to be known whole, however many pages it takes. */
export async function wholeList<Row extends { id?: string }>(
  fetchPage: (page: number, pageSize: number) => Promise<Page<Row>>,
  pageSize = 200,
): Promise<Row[]> {
  let rows: Row[] = []
  let passed = 0
  for (let page = 1; ; page += 1) {
    const { items, delivered = items.length, recordCount = Infinity } = await fetchPage(page, pageSize)
    rows = joinRows(rows, items)
    passed += delivered
    if (!delivered || passed >= recordCount) return rows
  }
}
