import { watch } from 'vue'
import type { AskFeedItem, PageNumber, Slice } from '@/api/community/records'
import { usePagedList, type Page, type PagedList } from '@/commons/lists/usePagedList'
import { useAskStore } from '@/store/community/ask'

/**
 * A list of posts and discussions for `AskFeed`. Its records are those that all screens share, and what is deleted
 * anywhere leaves it.
 *
 *     const list = useFeed((slice) => getTopicTrend({ ...slice, topicId: props.id }))
 */
export function useFeed<Other extends { id: string } = never>(
  fetchPage: (part: Slice & PageNumber) => Promise<Page<AskFeedItem>>,
  /** Puts something else between the entries of a page; `before` tells how many rows stand already. */
  mixIn?: (entries: AskFeedItem[], before: number) => Promise<(AskFeedItem | Other)[]>,
): PagedList<AskFeedItem | Other> {
  const ask = useAskStore()
  const list: PagedList<AskFeedItem | Other> = usePagedList(async (page, pageSize) => {
    const start = (page - 1) * pageSize
    const answer = await ask.readEntries(() => fetchPage({ page, pageSize, start }))
    if (!mixIn) return answer
    return { ...answer, items: await mixIn(answer.items, start ? list.rows.value.length : 0) }
  })
  dropDeleted(list)
  return list
}

/** What the learner deletes anywhere leaves the list. */
export function dropDeleted(list: { remove: (id: string) => void }): void {
  const ask = useAskStore()
  // At once: a list that waits behind another screen would hear of the last deletion only.
  watch(
    () => ask.lastDeleted,
    (id) => list.remove(id),
    { flush: 'sync' },
  )
}
