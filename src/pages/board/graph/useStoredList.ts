import { watch } from 'vue'
import type { PageParams } from '@/api/knowledgeMap'
import { usePagedList, type Page, type PagedList } from '@/commons/lists/usePagedList'
import { listPageSize } from '@/store/board/nodeRelations'

/**
 * A list whose beginning the store has read with the selected node. It goes on from there with `fetchPage`, where there
 * is more, and is read again when the store has read the node again.
 */
export function useStoredList<Row extends { id: string }>(
  stored: () => Page<Row>,
  fetchPage?: (query: PageParams) => Promise<Page<Row>>,
): PagedList<Row> {
  let isBegun = false
  const list = usePagedList<Row>(async (page, pageSize) => {
    if (isBegun && fetchPage) return fetchPage({ page, pageSize })
    isBegun = true
    return stored()
  }, listPageSize)
  watch(
    () => stored().items,
    () => void list.refresh(),
  )
  return list
}
