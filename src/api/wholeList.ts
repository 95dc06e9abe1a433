import { joinRows, type Page } from '@/commons/lists/usePagedList'

/**
 * Every row of a list that has to be known whole, however many pages it takes. Where one row is `sought`, only until it
 * has come.
 */
export async function wholeList<Row extends { id?: string }>(
  fetchPage: (page: number, pageSize: number) => Promise<Page<Row>>,
  pageSize = 200,
  sought: (row: Row) => boolean = () => false,
): Promise<Row[]> {
  let rows: Row[] = []
  let passed = 0
  for (let page = 1; ; page += 1) {
    const { items, delivered = items.length, recordCount = Infinity } = await fetchPage(page, pageSize)
    rows = joinRows(rows, items)
    passed += delivered
    if (!delivered || passed >= recordCount || items.some(sought)) return rows
  }
}
