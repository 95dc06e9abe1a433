/*
 * Makes the mentions that a member starts with, and finds the answered question that
 * `createNotices` tells of. `createLines` gathers replies, an answer, a like and remarks from
 * other areas into lines with a sender and a time. `createMentions` turns these into unread or
 * read mentions for learners and gives others an empty list. `newMention` is the common last step,
 * for these lines and for mentions that arise later.
 */
import { randomUUID } from 'node:crypto'
import type { Reply } from '@/api/comment'
import type { Mention } from '@/api/message'
import type { DemoMember, Person } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { oneOf } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { day, hour } from '../../time.ts'
import { createComments } from '../comment/discussions.ts'
import { createPosts, type DemoPost, type DemoRemark } from '../community/posts.ts'
import { createCompetitions } from '../competition/competitions.ts'
import { createNames } from '../../titles.ts'
import { isLearner } from '../record/past.ts'

type Deed = Omit<Mention, 'id' | 'createTime' | 'readStatus' | 'senderName' | 'senderHeadPortrait'>
type Line = Deed & { createTime: number; sender: Person }

/** What `learner` has asked, with the newest answer that it had by then. */
export function createAnswers({
  company,
  of,
}: Demo): (by: number) => { question: DemoPost; answer: DemoRemark } {
  const { posts, remarks } = of(createPosts)
  const { id } = company.findMember('learner')!
  // Keeps what others wrote to `learner` directly under a post, not below another remark, and of
  // this only what belongs to a post of type 1.
  const answers = remarks
    .filter(({ authorId, toMemberId, discussId }) => toMemberId === id && authorId !== id && !discussId)
    .map((answer) => ({ answer, question: oneOf(posts, answer.postId) }))
    .filter(({ question }) => question.type === 1)
    .sort((one, other) => other.answer.createTime - one.answer.createTime)
  // The answers stand newest first, so the first that isn't later than `by` is the newest of that
  // time. With answers 1, 4 and 6 days old, asking for 5 days ago gives the one of 6 days. At
  // least one has to be that old, as callers take the result apart at once.
  return (by) => answers.find(({ answer }) => answer.createTime <= by)!
}

/** One of each kind, about what `learner` has written, the newest first. What they say stands where they lead to. */
function createLines(demo: Demo): Line[] {
  const { company, of } = demo
  const nameOf = demo.of(createNames)
  const { posts, remarks } = of(createPosts)
  const { works } = of(createCompetitions)
  const now = Date.now()
  const { question, answer } = of(createAnswers)(now)
  const likedAt = now - 5 * hour
  // The remark has to be older than the like, or it would have been liked before it was written.
  const liked = remarks.find(
    ({ authorId, discussId, createTime }) =>
      authorId === question.authorId && !discussId && createTime < likedAt,
  )!
  const work = works[0]!
  // `flatMap` makes a new array, so sorting it doesn't reorder the comments' own replies. There
  // has to be a reply under each `businessId` asked for, because `reply` destructures it.
  const replyBelow = (businessId: string): Reply =>
    of(createComments)
      .filter((comment) => comment.businessId === businessId)
      .flatMap(({ replies }) => replies)
      .sort((one, other) => other.createTime - one.createTime)[0]!
  const reply = (code: string, businessId: string): Line => {
    const { memberName, content, createTime } = replyBelow(businessId)
    const sender = company.named(memberName)
    return { code, sender, sourceTitle: nameOf(businessId), businessId, textContent: content, createTime }
  }

  // Nothing sorts these lines later. Their place here decides their ids and, with `unread`, which
  // of them are new, so a changed time may call for a changed place.
  return [
    reply('course_reply', 'fire-safety'),
    {
      createTime: answer.createTime,
      code: 'bar_question_reply',
      sender: company.members.find(({ id }) => id === answer.authorId)!,
      sourceTitle: question.title,
      businessId: question.id,
      textContent: answer.content,
    },
    {
      createTime: likedAt,
      code: 'bar_discuss_parise',
      sender: company.named('Daniel Brooks'),
      sourceTitle: oneOf(posts, liked.postId).title,
      businessId: liked.postId,
      type: 1,
    },
    reply('class_reply', 'class-lead'),
    {
      createTime: now - day,
      code: 'knowledge_discuss',
      sender: company.named('苏曼'),
      sourceTitle: nameOf('knowledge-phrases'),
      businessId: 'knowledge-phrases',
      textContent: '<p>第三页的例子可以换成新款吗？</p>',
    },
    reply('subject_reply', 'subject-newcomer'),
    {
      createTime: now - 4 * day,
      code: 'microclass_work_comment_reply',
      sender: company.named('何俊杰'),
      sourceTitle: work.name,
      businessId: `${work.entries[0]!.id}#1`,
      textContent: '<p>讲得真清楚，已经推荐给我们店了。</p>',
    },
  ]
}

const unread = 3

/** Who has answered each member, or liked what they wrote. Other areas put a `newMention` in front. */
export function createMentions(demo: Demo): (member: DemoMember) => Mention[] {
  // The lines are made once and shared, but each member gets new objects from them, so marking one
  // as read doesn't touch another member's.
  const lines = createLines(demo)
  return perMember((member) =>
    // Nobody hears of what others have written.
    (isLearner(member) ? lines : []).map(({ createTime, sender, ...deed }, index) => ({
      ...newMention(sender, deed),
      id: `mention-${member.name}-${index + 1}`,
      createTime,
      readStatus: index < unread ? 0 : 1,
    })),
  )
}

export function newMention({ fullName, headPortraitPath }: Person, deed: Deed): Mention {
  const sender = { senderName: fullName, senderHeadPortrait: headPortraitPath }
  // `createMentions` spreads this result first and then sets its own id, time and read status over
  // it.
  return { ...sender, ...deed, id: randomUUID(), createTime: Date.now(), readStatus: 0 }
}
