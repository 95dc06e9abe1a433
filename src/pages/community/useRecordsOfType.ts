import type { ShallowRef } from 'vue'
import type { PageNumber, Slice, TopicType } from '@/api/community/records'
import { getTopicSquareType } from '@/api/community/topics'
import { useLoaded } from '@/commons/lists/useLoaded'
import { pulledWith, usePagedList, type Page, type PagedList } from '@/commons/lists/usePagedList'
import { useAskStore, type Shelves } from '@/store/community/ask'

export type ListOfType<Row> = {
  list: PagedList<Row>
  /** Without them the list serves as well. */
  types: ShallowRef<TopicType[] | undefined>
  /** Shows another type of topic, and no answer for the one before. */
  choose: (typeId: string) => void
}

/** Topics or experts, of all types or of one. */
export function useRecordsOfType<Kind extends 'topic' | 'expert'>(
  kind: Kind,
  fetchPage: (typeId: string, part: Slice & PageNumber) => Promise<Page<Shelves[Kind]>>,
): ListOfType<Shelves[Kind]> {
  const ask = useAskStore()
  let chosen = ''
  const list = usePagedList<Shelves[Kind]>((page, pageSize) =>
    ask.readPage(kind, () => fetchPage(chosen, { page, pageSize, start: (page - 1) * pageSize })),
  )
  const types = useLoaded(() => true, getTopicSquareType)
  return {
    list: pulledWith(list, () => types.status.value === 'failed' && types.reload()),
    types: types.value,
    choose: (typeId) => {
      chosen = typeId
      void list.restart()
    },
  }
}
