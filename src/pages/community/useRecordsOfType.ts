import { computed, ref, type ComputedRef } from 'vue'
import type { PageNumber, Slice, TopicType } from '@/api/community/records'
import { getTopicSquareType } from '@/api/community/topics'
import { useKeptChoice } from '@/commons/lists/useKeptChoice'
import { useLoaded } from '@/commons/lists/useLoaded'
import { pulledWith, usePagedList, type Page, type PagedList } from '@/commons/lists/usePagedList'
import { useAskStore, type Shelves } from '@/store/community/ask'
import { askStrings } from './i18n'

export type ListOfType<Row> = {
  list: PagedList<Row>
  /** All types together come first; without the others, the list serves as well. */
  types: ComputedRef<TopicType[]>
  /** The position of the type that is shown. */
  chosen: ComputedRef<number>
  /** Shows another type, and no answer for the one before. */
  choose: (at: number) => void
}

/** Topics or experts, of all types or of one. */
export function useRecordsOfType<Kind extends 'topic' | 'expert'>(
  kind: Kind,
  fetchPage: (typeId: string, part: Slice & PageNumber) => Promise<Page<Shelves[Kind]>>,
): ListOfType<Shelves[Kind]> {
  const ask = useAskStore()
  const typeId = useKeptChoice(ref(''), `type of ${kind}`)
  const list = usePagedList<Shelves[Kind]>((page, pageSize) =>
    ask.readPage(kind, () => fetchPage(typeId.value, { page, pageSize, start: (page - 1) * pageSize })),
  )
  const loaded = useLoaded(() => true, getTopicSquareType)
  const types = computed(() => [{ id: '', name: askStrings.askAll }, ...(loaded.value.value ?? [])])
  return {
    list: pulledWith(list, () => loaded.status.value === 'failed' && loaded.reload()),
    types,
    chosen: computed(() => 1 + (loaded.value.value ?? []).findIndex(({ id }) => id === typeId.value)),
    choose: (at) => {
      typeId.value = types.value[at]!.id
      void list.restart()
    },
  }
}
