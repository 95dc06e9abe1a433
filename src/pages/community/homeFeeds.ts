import { reactive, shallowRef, type ShallowRef } from 'vue'
import { activeExpert, expertList } from '@/api/community/experts'
import { allDynamic, relateToMe } from '@/api/community/posts'
import type { AskExpertRecord, AskFeedItem, AskTopic, PageNumber, Slice } from '@/api/community/records'
import { getGroomTopicNumberUrl } from '@/api/community/topics'
import type { Page, PagedList } from '@/commons/lists/usePagedList'
import { atMost } from '@/commons/time/wait'
import { useAskStore } from '@/store/community/ask'
import { useFeed } from './useFeed'

/** Topics that the learner may like, among the posts. */
export type TopicBlock = { id: string; topics: AskTopic[]; question?: undefined }

export type HomeFeed = {
  list: PagedList<AskFeedItem | TopicBlock>
  /** The strip above the posts. */
  experts: Readonly<ShallowRef<AskExpertRecord[]>>
}

const longestWaitMilliseconds = 1000
const expertsOfStrip = 10

/** What everybody reads. */
export function useRecommended(): HomeFeed {
  return useHomeFeed(allDynamic, () => activeExpert(expertsOfStrip), mixInTopics())
}

/** What the learner follows. */
export function useFollowed(): HomeFeed {
  const query = { page: 1, pageSize: expertsOfStrip, topicTypeId: '' }
  return useHomeFeed(relateToMe, async () => (await expertList(query)).items)
}

function useHomeFeed(
  fetchPosts: (slice: Slice) => Promise<Page<AskFeedItem>>,
  fetchExperts: () => Promise<AskExpertRecord[]>,
  mixIn?: (entries: AskFeedItem[], before: number) => Promise<(AskFeedItem | TopicBlock)[]>,
): HomeFeed {
  const experts = shallowRef<AskExpertRecord[]>([])
  let latest: AskExpertRecord[] = []

  async function fetchPage({ start, pageSize }: Slice & PageNumber): Promise<Page<AskFeedItem>> {
    if (start) return fetchPosts({ start, pageSize })
    const strip = fetchExperts().then((found) => void (latest = found), console.warn)
    const page = await fetchPosts({ start, pageSize })
    // A strip that came in late above the posts would push them away from under the finger: it waits for the next time.
    await (page.items.length ? atMost(longestWaitMilliseconds, strip) : strip)
    experts.value = latest
    return page
  }
  return { list: useFeed(fetchPage, mixIn), experts }
}

/** Before which rows the blocks stand. */
const placesOfBlocks = [40, 301, 502]

function mixInTopics(): (entries: AskFeedItem[], before: number) => Promise<(AskFeedItem | TopicBlock)[]> {
  let blocks = 0
  return async (entries, before) => {
    if (!before) blocks = 0
    const place = placesOfBlocks[blocks] ?? Infinity
    if (!before || before + entries.length <= place) return entries
    // The topics come with this page or with a later one, but never between posts that stand already.
    const topics = await atMost(longestWaitMilliseconds, fetchTopics()).catch(() => undefined)
    if (!topics?.length) return entries
    blocks += 1
    const at = Math.max(0, place - before)
    const block = reactive({ id: `topics-${blocks}`, topics })
    return [...entries.slice(0, at), block, ...entries.slice(at)]
  }
}

/** Others each time. */
export async function fetchTopics(): Promise<AskTopic[]> {
  const query = { page: 1, pageSize: 5, random: 5 }
  const { items } = await useAskStore().readPage('topic', async () => {
    const items = await getGroomTopicNumberUrl(query)
    return { items, recordCount: items.length }
  })
  return items
}
