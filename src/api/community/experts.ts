import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import { ownId } from '@/commons/root'
import type { Page } from '@/commons/lists/usePagedList'
import {
  asSaid,
  entriesOf,
  fromTheTop,
  listedDiscuss,
  listedQuestion,
  type AskExpertRecord,
  type AskFeedItem,
  type AskQuestionRecord,
  type PageNumber,
  type Slice,
  type WithQuestion,
} from './records'

const bar = 'api/v1/ask-bar'

const paths = {
  activeExpertUrl: `${bar}/expert/active-experts`,
  groomExpertNumberUrl: `${bar}/expert/recommends`,
  followExpert: `${bar}/attention/expert-page-merge`,
  list: `${bar}/expert/experts`,
  details: (id: string) => `${bar}/expert/front/${inPath(id)}`,
  articles: `${bar}/question/expert-content`,
  discuss: `${bar}/discuss/expert-discuss`,
  attentionApi: (memberId: string) =>
    `${bar}/attention?businessId=${encodeURIComponent(memberId)}&businessType=6`,

  subscribeSummaryUrl: `${bar}/subscription/subscription-note`,
  subscribeSubmitUrl: `${bar}/subscription/front/subscription`,
  mySubscribeUrl: `${bar}/subscription/front/my-subscription`,
  isRewardUrl: 'api/v1/system/reward/front/is-reward',

  isExpert: `${bar}/expert/is-expert`,
  ownDetails: `${bar}/expert/my-front`,
  contentNumber: `${bar}/expert/my-content-count`,
  myContent: `${bar}/question/my-content`,
  waitMyDiscuss: `${bar}/question/wait-my-discuss`,
  myDiscuss: `${bar}/discuss/my-expert-discuss`,
  topicUpdate: `${bar}/expert/topic-update`,
}

/** `null` says that the learner doesn't follow the expert, and takes back an earlier follow. */
const asFollowed = { telling: ['attention'] }

/* The strips over the feeds, and the first choice */

export function activeExpert(limit: number): Promise<AskExpertRecord[]> {
  return expertsIn(paths.activeExpertUrl, limit)
}

export function getGroomExpertNumberUrl(limit: number): Promise<AskExpertRecord[]> {
  return expertsIn(paths.groomExpertNumberUrl, limit)
}

async function expertsIn(path: string, limit: number): Promise<AskExpertRecord[]> {
  return withMember(await request.list<AskExpertRecord>(path, { limit }, asFollowed))
}

/** Experts whom the learner follows; an empty type stands for all. */
export async function expertList(
  query: PageNumber & { topicTypeId: string },
): Promise<Page<AskExpertRecord>> {
  return expertsOf(paths.followExpert, query)
}

export function getExpertList(query: Slice & { topicType: string }): Promise<Page<AskExpertRecord>> {
  return expertsOf(paths.list, query)
}

async function expertsOf<Expert extends Pick<AskExpertRecord, 'member'>>(
  path: string,
  query: PageNumber | Slice,
): Promise<Page<Expert>> {
  const page = await request.page<Expert, Expert>(path, query, (expert) => expert, asFollowed)
  return { ...page, items: withMember(page.items) }
}

/** Experts who have left the firm come without their `member`: they aren't listed. */
function withMember<Expert extends Pick<AskExpertRecord, 'member'>>(experts: Expert[]): Expert[] {
  return experts.filter(({ member }) => member)
}

/* One expert. Followed as 1 by the id of this record; their lists go by the id of their `member`. */

/** Null where there is none. */
export async function getExpertDetails(id: string): Promise<AskExpertRecord | null> {
  const expert = await request.get<AskExpertRecord>(paths.details(id), undefined, asFollowed)
  return expert?.member ? expert : null
}

/** The learner looks at an expert's page. */
export async function visitExpert(memberId: string): Promise<void> {
  await request.post(paths.attentionApi(memberId))
}

/** Whatever stands here has been approved. */
export function getExpertArticles(query: Slice & { expertMemberId: string }): Promise<Page<AskFeedItem>> {
  const entryOf = (item: AskQuestionRecord) => listedQuestion({ ...item, auditStatus: 1 })
  return request.page(paths.articles, query, entryOf, asSaid)
}

export function getExpertActive(query: Slice & { expertMemberId: string }): Promise<Page<AskFeedItem>> {
  const entryOf = (item: WithQuestion) => listedDiscuss({ ...item, auditStatus: 1 })
  return entriesOf(paths.discuss, query, entryOf)
}

/* Paid with points */

export type SubscriptionNote = {
  /** HTML. */
  content?: string
  attachId?: string
  attachName?: string
  /** As posts count their files, but 8 stands for an archive. */
  attachType?: number
}

export async function getSubscribeSummary(rootOrgId: string): Promise<SubscriptionNote> {
  return (await request.get<SubscriptionNote>(paths.subscribeSummaryUrl, { type: 2, rootOrgId })) ?? {}
}

export async function postSubscribeSubmit(expertId: string): Promise<void> {
  await request.post(paths.subscribeSubmitUrl, { expertId, clientVersion: 'app' })
}

/** An expert to whom the learner has subscribed; the id is the expert's. */
export type Subscription = Pick<
  AskExpertRecord,
  'id' | 'member' | 'introduce' | 'questionCount' | 'activeStatus'
> & {
  recentlyPublishTime?: number
}

export function getMySubscribe(query: PageNumber): Promise<Page<Subscription>> {
  return expertsOf(paths.mySubscribeUrl, query)
}

/** The learner has rewarded this post. `getRewardList` and `postReward` stand in `api/points`. */
export async function isReward(businessId: string): Promise<boolean> {
  return !!(await request.get<boolean>(paths.isRewardUrl, { businessId }))
}

/* The learner as an expert */

/** Null for everybody else. With `auditStatus` and `activeStatus` 1 they may post long films. */
export function isExpertFn(): Promise<Pick<AskExpertRecord, 'id' | 'auditStatus' | 'activeStatus'> | null> {
  return request.get(paths.isExpert)
}

export async function getProfileExpertDetail(): Promise<AskExpertRecord | null> {
  const expert = await request.get<AskExpertRecord | null>(paths.ownDetails)
  // Who it is goes without saying.
  return expert && { ...expert, member: { ...expert.member, id: ownId() } }
}

export async function getProfileExpertContentNumber(): Promise<number> {
  return (await request.get<{ myContentCount?: number }>(paths.contentNumber))?.myContentCount ?? 0
}

/** What the expert has written, what waits for their word, and what they have discussed. */
export type OwnExpertList = 'myContent' | 'waitMyDiscuss' | 'myDiscuss'

/** `expertId` is wanted by "waitMyDiscuss" alone. */
export function getProfileExpertList(
  list: OwnExpertList,
  query: Slice & { expertId: string },
): Promise<Page<AskFeedItem>> {
  const { expertId } = query
  const postsOf = (part: Slice) => request.page(paths[list], { ...part, expertId }, listedQuestion, asSaid)
  if (list === 'waitMyDiscuss') return fromTheTop(query, postsOf)
  if (list !== 'myDiscuss') return postsOf(query)
  const entryOf = (item: WithQuestion) => listedDiscuss({ ...item, type: 1 })
  return entriesOf(paths[list], query, entryOf)
}

/** What the expert is good at. It counts once an administrator has agreed. */
export async function setProfileTopic(topicIds: string[]): Promise<void> {
  await request.post(paths.topicUpdate, { topics: topicIds.map((topicId) => ({ topicId })) })
}
