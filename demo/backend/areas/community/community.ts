import { randomUUID } from 'node:crypto'
import type {
  AskDiscussRecord,
  AskKind,
  AskQuestionRecord,
  AskTopic,
  TopicLabel,
  WithQuestion,
} from '@/api/community/records'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { only } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { hour } from '../../time.ts'
import { signPicture } from '../course/covers.ts'
import { createMentions, newMention } from '../message/mentions.ts'
import { createPeople, type People } from './people.ts'
import { createPosts, type DemoPost, type DemoRemark } from './posts.ts'

type Mark = { id: string; memberId: string; businessId: string; businessType: number }

/** Points that somebody has given for a post; `rewardMemberId` got them. */
type Reward = {
  memberId: string
  rewardMemberId: string
  businessId: string
  title: string
  integral: number
  createTime: number
}

export type Report = {
  id: string
  memberId: string
  businessId: string
  businessType: AskKind
  type: string
  accuseNote: string
  createTime: number
}

/** Topics without a sign of their own show the app's cover. */
const topicSigns: [id: string, sign: string][] = [
  ['topic-store', 'store-2'],
  ['topic-customer', 'chat-smile-2'],
  ['topic-complaint', 'emotion-unhappy'],
  ['topic-fire', 'fire'],
  ['topic-first-aid', 'first-aid-kit'],
  ['topic-newcomer', 'seedling'],
  ['topic-lead', 'team'],
  ['topic-office', 'computer'],
  ['topic-mind', 'psychotherapy'],
]
const grounds: [from: string, to: string][] = [
  ['#7666b2', '#b6a6e3'],
  ['#328b75', '#7bc8ac'],
  ['#ce6f31', '#faad67'],
  ['#4f7a9d', '#93bad5'],
]

/** All that people have done in the community, and how each of them sees it. */
export type Community = ReturnType<typeof createCommunity>

export function createCommunity(demo: Demo) {
  const people: People = demo.of(createPeople)
  const { posts, remarks } = demo.of(createPosts)
  const likes: Mark[] = []
  const follows: Mark[] = []
  const reports = firstReports(posts, remarks)
  const subscriptions = new Set<string>()
  const rewards: Reward[] = []

  const topics = (): TopicLabel[] =>
    demo.company.topicTypes.flatMap((type) => type.topics).map(({ id, name }) => ({ id, name, group: 1 }))
  const labelsOf = (ids: string[]): { topic: TopicLabel }[] =>
    topics()
      .filter(({ id }) => ids.includes(id))
      .map((topic) => ({ topic }))

  const markOf = (marks: Mark[], member: DemoMember, id: string): Mark | undefined =>
    marks.find(({ memberId, businessId }) => memberId === member.id && businessId === id)
  const countOf = (marks: Mark[], id: string): number =>
    marks.filter(({ businessId }) => businessId === id).length
  const marked = (marks: Mark[], member: DemoMember, id: string): AskQuestionRecord['praise'] => {
    const mark = markOf(marks, member, id)
    return mark ? { id: mark.id, createMemberId: member.id } : { id: null }
  }

  function addMark(
    marks: Mark[],
    member: DemoMember,
    businessId: string,
    businessType: number,
  ): { id: string } {
    const known = markOf(marks, member, businessId)
    const mark = known ?? { id: randomUUID(), memberId: member.id, businessId, businessType }
    if (!known) marks.push(mark)
    return { id: mark.id }
  }
  function removeMark(marks: Mark[], member: DemoMember, id: string): { result: number } {
    const at = marks.findIndex((mark) => mark.id === id && mark.memberId === member.id)
    if (at < 0) refuse(900005, 404)
    marks.splice(at, 1)
    return { result: 1 }
  }

  const manages = (member: DemoMember, post: DemoPost): boolean =>
    people.managedBy(member).some((id) => post.topicIds.includes(id))
  const discussionsOf = (post: DemoPost): DemoRemark[] =>
    remarks.filter(({ postId, discussId }) => postId === post.id && !discussId)
  const repliesTo = (remark: DemoRemark): DemoRemark[] =>
    remarks.filter(({ discussId }) => discussId === remark.id)
  const postOf = ({ postId }: DemoRemark): DemoPost | undefined => posts.find(({ id }) => id === postId)
  const isRead = ({ auditStatus }: { auditStatus: number }): boolean => auditStatus === 1

  /** On a page of its own. */
  function seen(member: DemoMember, post: DemoPost): AskQuestionRecord {
    const { authorId, words, topicIds, expertId, auditNote: _note, ...record } = post
    const expert = people.experts.find(({ id }) => id === expertId)
    const isPaid = !!expert && authorId !== member.id && !subscriptions.has(`${member.id} ${expert.id}`)
    return {
      ...record,
      ...(isPaid && { content: '' }),
      contentTxt: isPaid ? '' : words,
      questionTopics: labelsOf(topicIds),
      createMember: people.find(authorId),
      isCreator: authorId === member.id,
      isManager: manages(member, post),
      praiseNum: post.praiseNum + countOf(likes, post.id),
      praise: marked(likes, member, post.id),
      attentionNum: countOf(follows, post.id),
      attention: marked(follows, member, post.id),
      discussNum: discussionsOf(post).filter(isRead).length,
      rewardCount: post.rewardCount + rewards.filter(({ businessId }) => businessId === post.id).length,
      expert: expert && { id: expert.id, subscriptionIntegral: expert.subscriptionIntegral },
      needSubscription: isPaid ? 1 : undefined,
    }
  }

  const auditOf = ({ auditNote }: DemoPost | DemoRemark): { auditNote: string } | undefined =>
    auditNote ? { auditNote } : undefined

  /** In a list of posts. Its topics and files stand on its own page only. */
  function listed(member: DemoMember, post: DemoPost): AskQuestionRecord {
    const untold = { topStatus: undefined, attachments: undefined, questionTopics: undefined }
    return {
      ...{ ...seen(member, post), ...untold, expert: undefined, needSubscription: undefined },
      audit: auditOf(post),
    }
  }

  function seenRemark(member: DemoMember, remark: DemoRemark): AskDiscussRecord {
    const { authorId, words, postId, toMemberId, auditNote: _note, ...record } = remark
    const post = postOf(remark)
    const discussion = remarks.find(({ id }) => id === remark.discussId)
    const { fullName, headPortraitPath } = people.find(authorId)
    return {
      ...record,
      contentText: words,
      questionId: postId,
      createMember: { fullName, headPortraitPath },
      // A reply to the discussion itself needs no word about whom it answers.
      toMember: discussion && discussion.authorId !== toMemberId ? toldOf(toMemberId) : undefined,
      isCreator: authorId === member.id,
      isManager: !!post && manages(member, post),
      praiseNum: remark.praiseNum + countOf(likes, remark.id),
      praise: marked(likes, member, remark.id),
      replyNum: repliesTo(remark).filter(isRead).length,
    }
  }
  const toldOf = (memberId: string): { fullName: string } => ({ fullName: people.find(memberId).fullName })

  /** In a list of what somebody has said, wherever that was. */
  function listedRemark(member: DemoMember, remark: DemoRemark): Partial<WithQuestion> {
    const post = postOf(remark)
    return {
      ...seenRemark(member, remark),
      createMember: people.find(remark.authorId),
      toMember: toldOf(remark.toMemberId),
      question: post && parentOf(member, post),
      type: remark.discussId ? 2 : 1,
      audit: auditOf(remark),
    }
  }

  const inFeeds = [
    ...(['id', 'type', 'title', 'content', 'contentTxt', 'img', 'status', 'auditStatus'] as const),
    ...(['essenceStatus', 'accuseStatus', 'praiseNum', 'discussNum', 'rewardCount', 'isManager'] as const),
    ...(['questionTopics', 'videoId', 'videoPath', 'videoCoverPath'] as const),
    ...(['shareType', 'shareObjectId', 'shareTitle'] as const),
  ]
  /** The post of a discussion, in a list: no word about whether the member likes or follows it. */
  const parentOf = (member: DemoMember, post: DemoPost): AskQuestionRecord =>
    only(seen(member, post), ...inFeeds)

  /** As feeds have it: the member's own marks stand beside the record. */
  function entry(member: DemoMember, post: DemoPost): object {
    const { praise, attention, createMember, createTime, ...question } = seen(member, post)
    return {
      ...{ praise, attention, audit: auditOf(post), createMember, createTime },
      id: post.id,
      businessId: post.id,
      businessType: post.type,
      question: only(question, ...inFeeds),
      // An empty record, as there is no discussion.
      discuss: {},
    }
  }
  function remarkEntry(member: DemoMember, remark: DemoRemark): object {
    const { praise, createTime, toMember, createMember: _author, ...discuss } = seenRemark(member, remark)
    const post = postOf(remark)
    return {
      ...{ praise, audit: auditOf(remark), createMember: people.find(remark.authorId), createTime, toMember },
      id: remark.id,
      businessId: remark.id,
      businessType: 4,
      question: post && parentOf(member, post),
      discuss: { ...discuss, discussId: remark.id },
    }
  }

  const firstWatchers = new Map(topics().map(({ id }, at) => [id, 340 - ((at * 53) % 290)]))
  const watchersOf = (topicId: string): number =>
    (firstWatchers.get(topicId) ?? 0) + countOf(follows, topicId)

  const topicCovers = new Map(
    topicSigns.map(([id, sign], at) => [id, signPicture(demo.files, sign, ...grounds[at % grounds.length]!)]),
  )
  /** On a page of its own. Whether the member follows it is asked apart. */
  function topic({ id, name }: TopicLabel): AskTopic {
    const own = posts.filter((post) => post.topicIds.includes(id) && isRead(post))
    return {
      id,
      name,
      attachmentIdPath: topicCovers.get(id),
      description: `大家都在聊的${name}：有问题在这里问，有办法在这里写。`,
      watchedCount: watchersOf(id),
      expertCount: people.experts.filter(({ topicIds }) => topicIds.includes(id)).length,
      questionCount: own.filter(({ type }) => type === 1).length,
      articleCount: own.filter(({ type }) => type !== 1).length,
    }
  }

  /** In a list of topics. */
  function listedTopic(member: DemoMember, label: TopicLabel): AskTopic {
    const { description: _description, ...record } = topic(label)
    return { ...record, attention: marked(follows, member, label.id) }
  }

  /** What people have said about it stays where they find their own words, and in feeds. */
  function deletePost(id: string): void {
    posts.splice(
      posts.findIndex((post) => post.id === id),
      1,
    )
  }
  function deleteRemark(id: string): void {
    for (const reply of remarks.filter(({ discussId }) => discussId === id)) deleteRemark(reply.id)
    remarks.splice(
      remarks.findIndex((remark) => remark.id === id),
      1,
    )
  }

  /** Whoever is answered or liked finds it among their mentions. */
  function mention(
    memberId: string,
    sender: DemoMember,
    post: DemoPost,
    deed: Parameters<typeof newMention>[1],
  ): void {
    const member = demo.company.members.find(({ id }) => id === memberId)
    if (!member || member === sender) return
    const about = { businessId: post.id, sourceTitle: post.title, ...deed }
    demo.of(createMentions)(member).unshift(newMention(sender, about))
  }

  return {
    people,
    posts,
    remarks,
    likes,
    follows,
    reports,
    subscriptions,
    rewards,
    topics,
    addMark,
    removeMark,
    manages,
    discussionsOf,
    repliesTo,
    postOf,
    isRead,
    seen,
    listed,
    seenRemark,
    listedRemark,
    entry,
    remarkEntry,
    topic,
    listedTopic,
    watchersOf,
    topicCovers,
    deletePost,
    deleteRemark,
    mention,
  }
}

/** What managers find to decide from the beginning: an advertisement, and a discussion that got too loud. */
function firstReports(posts: DemoPost[], remarks: DemoRemark[]): Report[] {
  const isManaged = ({ topicIds }: DemoPost): boolean => topicIds.includes('topic-store')
  const post = posts.filter((one) => isManaged(one) && one.auditStatus === 1 && !one.accuseStatus)[5]!
  const remark = remarks.find(({ postId, discussId }) => !discussId && postId === post.id) ?? remarks[3]!
  const report = (of: DemoPost | DemoRemark, at: number, type: string, accuseNote: string): Report => ({
    id: `first-report-${of.id}-${at}`,
    memberId: `colleague-${at}`,
    businessId: of.id,
    businessType: 'postId' in of ? 4 : of.type,
    type,
    accuseNote,
    createTime: Date.now() - (at + 1) * hour,
  })
  return [
    report(post, 1, '3', '这是在给自己的网店打广告。'),
    report(post, 2, '3', '同样的内容已经发过三次了。'),
    report(post, 4, '4', ''),
    report(remark, 5, '4', '请不要点名批评同事。'),
  ]
}
