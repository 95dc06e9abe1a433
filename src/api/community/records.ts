import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'

/** 1 question, 2 article, 3 share: a post about something else on the platform. */
export type PostKind = 1 | 2 | 3
/** Whatever people say here: a post, 4 a discussion of one, 5 a reply to that. Reports count them so, too. */
export type AskKind = PostKind | 4 | 5

/** Likes and follows are counted in ways of their own. */
export const praiseCodes: Record<AskKind, number> = { 1: 4, 2: 3, 3: 5, 4: 1, 5: 2 }
/** Experts are followed as 1, topics as 2. */
export const followCodes: Record<PostKind, number> = { 1: 3, 2: 4, 3: 5 }

/** The learner's own like or follow; without an id there is none. */
export type Mark = { id?: string | null; createMemberId?: string }

/** Some answers tell no more than the name. */
export type AskMember = { id?: string; fullName: string; headPortraitPath?: string; isExpert?: boolean }

/** 0 waits for a review, 1 everybody sees it, 2 refused. */
export type AuditStatus = 0 | 1 | 2

type Said = {
  id: string
  /** HTML. */
  content?: string
  /** The first picture, or the chosen cover. */
  img?: string | null
  auditStatus?: AuditStatus
  /** Why it was refused. */
  audit?: { auditNote?: string } | null
  /** 1: marked as worth reading. */
  essenceStatus?: number
  topStatus?: boolean | number
  /** 1: reported, and hidden since. */
  accuseStatus?: number
  praiseNum?: number
  browseNum?: number
  attentionNum?: number
  praise?: Mark | null
  attention?: Mark | null
  /** The learner wrote it. */
  isCreator?: boolean
  /** The learner manages one of its topics. */
  isManager?: boolean
  createMember?: AskMember
  createTime?: number
  lastModifyTime?: number
  videoId?: string | null
  videoPath?: string | null
  videoCoverPath?: string | null
}

/** A post. What a list leaves out is undefined: the record that all screens share keeps what it had. */
export type AskQuestionRecord = Said & {
  type: PostKind
  title: string
  /** The words alone. */
  contentTxt?: string
  /** 1: closed, nobody discusses it any more. */
  status?: number
  discussNum?: number
  shareNum?: number | null
  rewardCount?: number
  attachments?: AskAttachment[]
  questionTopics?: { topic: TopicLabel }[]
  /** Whoever wants to read it subscribes to this expert. */
  expert?: { id: string; subscriptionIntegral?: number } | null
  /** 1: the learner has not subscribed yet. */
  needSubscription?: number
  /** Of a share: 1 course, 3 knowledge item, 4 class, 5 survey, 7 exam, 8 subject, 9 live broadcast. */
  shareType?: number | null
  shareObjectId?: string | null
  shareTitle?: string | null
}

/** A discussion of a post, or a reply to one. */
export type AskDiscussRecord = Said & {
  questionId?: string
  /** Of a reply: the discussion that it belongs to. */
  discussId?: string | null
  /** The words alone. */
  contentText?: string
  replyNum?: number
  /** Whom a reply answers. */
  toMember?: AskMember | null
}

/** 0 video, 1 audio, 2 document, 3 PDF, 4 sheet, 5 slides, 6 EPUB, 7 text, 8 other, 9 package. */
export type AskAttachment = { attachmentId: string; attachType: number; name?: string; title?: string }

/** Those of group 1 have a page of their own. */
export type TopicLabel = { id: string; name: string; group?: number }

/** A post or something said about it, as every list and every sheet takes it. */
export type AskFeedItem = {
  /** Of the post, the discussion or the reply. */
  id: string
  businessId: string
  businessType: AskKind
  /** The post; for a discussion, the one that it belongs to. */
  question: AskQuestionRecord
  discuss?: AskDiscussRecord
  createMember?: AskMember
  createTime?: number
  toMember?: AskMember | null
  /** Of the learner's own words: 1 a discussion, 2 a reply. */
  type?: number
}

export type AskTopic = TopicLabel & {
  description?: string
  attachmentIdPath?: string | null
  watchedCount?: number
  attention?: Mark | null
  expertCount?: number
  questionCount?: number
  articleCount?: number
}

export type TopicType = { id: string; name: string }

export type AskExpertRecord = {
  id: string
  member: AskMember & { id: string }
  introduce?: string
  careNum?: number
  discussNum?: number
  questionCount?: number
  attention?: Mark | null
  expertTopics?: { topic: TopicLabel }[]
  /** 1: one can subscribe to the expert. */
  subscription?: number
  isSubscription?: boolean | number
  /** Points. */
  subscriptionIntegral?: number
  /** 1 active, 2 frozen. */
  activeStatus?: number
  auditStatus?: AuditStatus
  /** More than 0: a change of the own topics waits for its review. */
  auditTopicCount?: number
}

/** Which part of a list: either way of asking, as the platform's lists differ. */
export type Slice = { start: number; pageSize: number }
export type PageNumber = { page: number; pageSize: number }

/**
 * How whatever people have said is asked for. What an answer leaves out, the app keeps as it knows it; `null` says that
 * the author has taken the picture or the film away.
 */
export const asSaid = { telling: ['img', 'videoId', 'videoPath', 'videoCoverPath'] }

/**
 * A page of posts and discussions. What belongs to a post that has gone since isn't shown, though the platform still
 * sends it.
 */
export async function entriesOf<Sent extends { question: AskQuestionRecord }>(
  path: string,
  query: Partial<Slice & PageNumber> & Record<string, string | number>,
  entryFrom: (sent: Sent) => AskFeedItem,
): Promise<Page<AskFeedItem>> {
  const hasPost = ({ question }: Partial<Sent>): boolean => !!question
  const entryOfSent = (sent: Sent): AskFeedItem | undefined => (hasPost(sent) ? entryFrom(sent) : undefined)
  const { items, ...page } = await request.page(path, query, entryOfSent, asSaid)
  return { ...page, items: items.filter((entry) => !!entry) }
}

/**
 * A page of a list that its reader takes entries from: a question that waits leaves it with its first discussion, a
 * followed post with the follow. The others move up, and a page that was asked for by its start would jump over as
 * many. So each is asked for with all those before it.
 */
export async function fromTheTop(
  { start, pageSize }: Slice,
  fetchPart: (part: Slice) => Promise<Page<AskFeedItem>>,
): Promise<Page<AskFeedItem>> {
  const { delivered = 0, ...page } = await fetchPart({ start: 0, pageSize: start + pageSize })
  return { ...page, delivered: Math.max(0, delivered - start) }
}

export type WireEntry = Partial<AskFeedItem> & Pick<AskFeedItem, 'id' | 'question'> & Said

/** Feeds put the learner's own marks beside the record: they belong to it. Their own ids say nothing to anybody else. */
export function entryOf(sent: WireEntry): AskFeedItem {
  const { businessId: id = sent.id, businessType, createMember, createTime, toMember, type } = sent
  const marks = { praise: sent.praise ?? {}, audit: sent.audit }
  const shared = { id, businessId: id, createMember, createTime, toMember, type }
  if (businessType === 4) {
    const discuss = { ...sent.discuss, id }
    return {
      ...shared,
      businessType,
      question: parentOf(sent.question),
      discuss: { ...discuss, discussId: discussionOf(discuss), createMember, createTime, ...marks },
    }
  }
  const { question, attention = {} } = sent
  return {
    ...shared,
    businessType: businessType ?? question.type,
    question: { ...question, id, createMember, createTime, attention, ...marks },
  }
}

/** The discussion that a reply belongs to. Lists may name a discussion itself there, as if it were a reply to itself. */
function discussionOf({ id, discussId }: AskDiscussRecord): AskDiscussRecord['discussId'] {
  return discussId === id ? undefined : discussId
}

/** A post as the lists and sheets take it: the record stays the very same. */
export function entryOfQuestion(question: AskQuestionRecord): AskFeedItem {
  const { id, type, createMember, createTime } = question
  return { id, businessId: id, businessType: type, question, createMember, createTime }
}

export function entryOfDiscuss(
  discuss: AskDiscussRecord,
  question: AskQuestionRecord,
  kind: 4 | 5 = 4,
): AskFeedItem {
  const { id, createMember, createTime, toMember } = discuss
  return { id, businessId: id, businessType: kind, question, discuss, createMember, createTime, toMember }
}

/** Without a like and a follow of the learner's own, the platform leaves them out. */
export function withMarks<Record extends Said>(record: Record): Record {
  return { ...record, praise: record.praise ?? {}, attention: record.attention ?? {} }
}

/** Beside a discussion, its post may say nothing of the learner's like and follow: what is known of them stays. */
function parentOf(question: AskQuestionRecord): AskQuestionRecord {
  const known = (mark?: Mark | null): Mark | undefined => (mark?.id ? mark : undefined)
  const { praise, attention, ...told } = question
  return { ...told, praise: known(praise), attention: known(attention) }
}

/** For lists of bare records. */
export function listedQuestion(question: AskQuestionRecord): AskFeedItem {
  return entryOfQuestion(withMarks(question))
}

/** In a list of somebody's words. Without a word about whom they answer, that is the author of the post. */
export function listedDiscuss(listed: WithQuestion): AskFeedItem {
  const { question, type, ...discuss } = listed
  const said = withMarks({ ...discuss, discussId: discussionOf(discuss) })
  const entry = entryOfDiscuss(said, parentOf(question), type === 2 ? 5 : 4)
  return { ...entry, toMember: discuss.toMember ?? question.createMember, type }
}

/** `type`: 1 a discussion, 2 a reply. */
export type WithQuestion = AskDiscussRecord & { question: AskQuestionRecord; type?: number }
