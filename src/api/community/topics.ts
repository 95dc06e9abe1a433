import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import {
  asSaid,
  entriesOf,
  entryOf,
  fromTheTop,
  listedQuestion,
  type AskFeedItem,
  type AskTopic,
  type Mark,
  type PageNumber,
  type Slice,
  type TopicType,
} from './records'

const bar = 'api/v1/ask-bar'
const system = 'api/v1/system'

const paths = {
  topicSquareTypeUrl: `${system}/topic-type/frontPage`,
  topicSquareListUrl: `${bar}/topic/type`,
  topicSquareSearchUrl: `${bar}/topic/name`,
  topicSquareDetailUrl: (id: string) => `${bar}/topic/${inPath(id)}`,
  topicSquareIsAttentionUrl: `${bar}/attention/is-attention`,
  topicTrendUrl: `${bar}/trend/trends-topic`,
  topicWaitReplyUrl: `${bar}/question/topic-wait-discuss`,
  groomTopicNumberUrl: `${bar}/topic/recommend`,
  myAttentionTopicUrl: `${bar}/attention/topic-page`,
  articleHotTags: `${system}/topic/hot`,
  articleTotalTags: `${system}/topic/select`,
  articleTagAdd: `${system}/topic/quick-add`,
}

/** The tabs over topics, and over experts. */
export async function getTopicSquareType(): Promise<TopicType[]> {
  const query = { status: 1, page: 1, pageSize: 20 }
  return (await request.page<TopicType>(paths.topicSquareTypeUrl, query)).items
}

export function getTopicSquareList(query: Slice & { typeId: string }): Promise<Page<AskTopic>> {
  return request.page(paths.topicSquareListUrl, query, topicOf)
}

/** Topics that the learner follows, the latest first. */
export function getMyAttentionTopic(query: PageNumber & { typeId: string }): Promise<Page<AskTopic>> {
  return request.page(paths.myAttentionTopicUrl, { ...query, timeOrder: 'desc' }, topicOf)
}

export function searchTopic(query: PageNumber & { name: string }): Promise<Page<AskTopic>> {
  return request.page(paths.topicSquareSearchUrl, query, topicOf)
}

/** "0" stands for no follow, too. Some lists say nothing of it: what is known stays. */
function topicOf(topic: AskTopic): AskTopic {
  const { attention } = topic
  return attention?.id === '0' ? { ...topic, attention: {} } : topic
}

export function getTopicSquareDetail(id: string): Promise<AskTopic> {
  return request.record(paths.topicSquareDetailUrl(id))
}

/** The learner's own follow, of which a topic says nothing itself. Without an id, there is none. */
export async function getTopicFollow(id: string): Promise<Mark> {
  const attention = await request.get<Mark>(paths.topicSquareIsAttentionUrl, { businessId: id })
  return attention?.id === '0' ? {} : (attention ?? {})
}

/** What is new in a topic. */
export function getTopicTrend(query: Slice & { topicId: string }): Promise<Page<AskFeedItem>> {
  return entriesOf(paths.topicTrendUrl, query, entryOf)
}

/** What nobody has discussed yet. */
export function getTopicWaitReply(query: Slice & { topicId: string }): Promise<Page<AskFeedItem>> {
  const { topicId } = query
  return fromTheTop(query, (part) =>
    request.page(paths.topicWaitReplyUrl, { ...part, topicId }, listedQuestion, asSaid),
  )
}

/** Topics that the learner may like. With `random`, others each time. */
export async function getGroomTopicNumberUrl(query: PageNumber & { random?: number }): Promise<AskTopic[]> {
  return (await request.page(paths.groomTopicNumberUrl, query, topicOf)).items
}

/* For the composer. The types are those of `fetchTopicTypes` in `api/topics`. */

export function getHotTags(): Promise<AskTopic[]> {
  const query = { type: 8, limit: 10, group: '' }
  return request.list(paths.articleHotTags, query)
}

/** Empty values stand for all. With `group` 1, those that have a page of their own. */
export function getTotalTags(
  query: { typeId?: string; topicName?: string; group?: number },
  signal?: AbortSignal,
): Promise<AskTopic[]> {
  const wanted = { ...query, typeId: query.typeId ?? '', topicName: query.topicName ?? '' }
  return request.list(paths.articleTotalTags, wanted, { signal })
}

/** A topic of the learner's own making. `typeName` is the type's Chinese name, whatever the app's language. */
export function addArticleTag(form: {
  name: string
  typeName: string
  rootOrganizationId: string
}): Promise<AskTopic> {
  return promised(request.post(paths.articleTagAdd, form))
}
