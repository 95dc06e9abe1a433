import type { Page } from './usePagedList'

/** Pages that follow each other, as one. The last one knows most about how many rows there are. */
export function joinPages<Row>(pages: Page<Row>[]): Page<Row> {
  return {
    items: pages.flatMap(({ items }) => items),
    delivered: pages.reduce((sum, { items, delivered = items.length }) => sum + delivered, 0),
    recordCount: pages[pages.length - 1]!.recordCount,
  }
}
