import { computed, type WritableComputedRef } from 'vue'
import type { Topic } from '@/api/topics'
import { useWriting } from './writing'

/** The topics of the post that is being written, for the screens that choose them. */
export function useWritingTopics(draftId = ''): WritableComputedRef<readonly Topic[]> {
  const { fields, change } = useWriting(draftId)
  return computed({ get: () => fields.value.tabelItems, set: (tabelItems) => change({ tabelItems }) })
}
