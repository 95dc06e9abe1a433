import { computed, type ComputedRef, type WritableComputedRef } from 'vue'
import { setProfileTopic } from '@/api/community/experts'
import type { TopicLabel } from '@/api/community/records'
import { Setback } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { stillHere } from '@/commons/navigation/stillHere'
import { readTwice } from '@/commons/olderCopy'
import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { mostTags } from '@/components/tags/chosenTags'
import { useAskStore } from '@/store/community/ask'
import { circleStrings } from './i18n/circle'

type ExpertTopics = {
  /** Nothing can be chosen before it is known what the learner chose the last time. */
  loaded: Loaded<readonly TopicLabel[]>
  chosen: WritableComputedRef<readonly TopicLabel[]>
  save: () => Promise<void>
  isSaving: ComputedRef<boolean>
}

/** What the learner knows well, as an expert: the picker and its search choose together. `leave` ends both. */
export function useExpertTopics(leave: () => void): ExpertTopics {
  const ask = useAskStore()
  const chosen = computed({
    get: () => ask.selectTags ?? [],
    set: (topics) => (ask.selectTags = topics),
  })

  const loaded = useLoaded(
    () => true,
    async () => {
      ask.selectTags ??= (await ask.readOwnExpert())?.expertTopics?.map(({ topic }) => topic) ?? []
      return ask.selectTags
    },
  )

  const { run: save, isRunning: isSaving } = useOnce(async () => {
    const isHere = stillHere()
    if (chosen.value.length > mostTags) throw new Setback(circleStrings.maxTopic)
    await masked(() => setProfileTopic(chosen.value.map(({ id }) => id)))
    // The learner's own page tells that the change waits for its review.
    readTwice(() => ask.readOwnExpert())
    showToast(circleStrings.editSuccess)
    if (isHere()) leave()
  })

  return { loaded, chosen, save, isSaving }
}
