import { defineStore } from 'pinia'
import { fetchHotTopicIds, fetchHotTopics, sendAssistantUse, type HotTopic } from '@/api/search'
import { getTopics } from '@/api/topics'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { firmId, root } from '@/commons/root'

/** What learners do with the voice assistant, as the firm's statistics number it. */
const uses = { woken: 1, openedAtHome: 2, leftForText: 4, wakeUpOn: 5, wakeUpOff: 6, answered: 7 } as const

const answers = new LatestAnswer()

export const useSearchStore = defineStore('search', {
  persist: true,
  state: (): { searchHotTopicDatas: HotTopic[] } => ({ searchHotTopicDatas: [] }),
  actions: {
    /** Labels to start from, for what is searched through. Until they come, those of the last time stand. */
    async getHotTopicDatas(type: string): Promise<void> {
      const isLatest = answers.ask()
      const labels = await fetchLabels(type)
      if (labels && isLatest()) this.searchHotTopicDatas = labels
    },
    /** Nobody waits for it, and nothing depends on it. */
    assistantActionQuest(use: keyof typeof uses, content = ''): void {
      const { currentUser } = root.global
      sendAssistantUse({
        memberId: currentUser?.id ?? '',
        orgId: currentUser?.organization?.id ?? '',
        rootOrgId: currentUser?.rootOrganization.id ?? '',
        type: uses[use],
        content,
      }).catch((failure: unknown) => console.warn('The statistics miss one use.', String(failure)))
    },
  },
})

async function fetchLabels(type: string): Promise<HotTopic[] | undefined> {
  if (type === 'all') return fetchHotTopics(firmId())
  if (type === 'course' || type === 'subject' || type === 'knowledge')
    return getTopics(await fetchHotTopicIds(type))
}
