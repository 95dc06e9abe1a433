import { randomUUID } from 'node:crypto'
import type { Reply } from '@/api/comment'
import type { Mention } from '@/api/message'
import type { DemoMember, Person } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { day, hour, minute } from '../../time.ts'
import { createComments } from '../comment/discussions.ts'
import { createPosts } from '../community/posts.ts'
import { createCompetitions } from '../competition/competitions.ts'
import { createNames } from '../../titles.ts'

type Deed = Omit<Mention, 'id' | 'createTime' | 'readStatus' | 'senderName' | 'senderHeadPortrait'>
type Line = Deed & { ago: number; sender: Person }

/** One of each kind. What they say stands where they lead to. */
function createLines(demo: Demo): Line[] {
  const { company, of } = demo
  const nameOf = demo.of(createNames)
  const { posts, remarks } = of(createPosts)
  const { works } = of(createCompetitions)
  const isDiscussed = posts[0]!
  const answer = remarks.find(({ postId, discussId }) => postId === isDiscussed.id && !discussId)!
  const post = posts[1]!
  const work = works[0]!
  const replyBelow = (businessId: string): Reply =>
    of(createComments)
      .filter((comment) => comment.businessId === businessId)
      .flatMap(({ replies }) => replies)
      .sort((one, other) => other.createTime - one.createTime)[0]!
  const reply = (code: string, businessId: string): Omit<Line, 'ago'> => {
    const { memberName, content } = replyBelow(businessId)
    const sender = company.named(memberName)
    return { code, sender, sourceTitle: nameOf(businessId), businessId, textContent: content }
  }

  return [
    { ago: 12 * minute, ...reply('course_reply', 'fire-safety') },
    {
      ago: 15 * minute,
      code: 'bar_question_reply',
      sender: company.members.find(({ id }) => id === answer.authorId)!,
      sourceTitle: isDiscussed.title,
      businessId: isDiscussed.id,
      textContent: answer.content,
    },
    {
      ago: 5 * hour,
      code: 'bar_discuss_parise',
      sender: company.named('Daniel Brooks'),
      sourceTitle: post.title,
      businessId: post.id,
      type: 1,
    },
    {
      ago: day,
      code: 'knowledge_discuss',
      sender: company.named('苏曼'),
      sourceTitle: nameOf('knowledge-phrases'),
      businessId: 'knowledge-phrases',
      textContent: '<p>第三页的例子可以换成新款吗？</p>',
    },
    { ago: 2 * day, ...reply('subject_reply', 'subject-newcomer') },
    { ago: 3 * day, ...reply('class_reply', 'class-lead') },
    {
      ago: 4 * day,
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
  const lines = createLines(demo)
  return perMember((member) =>
    lines.map(({ ago, sender, ...deed }, index) => ({
      ...newMention(sender, deed),
      id: `mention-${member.name}-${index + 1}`,
      createTime: Date.now() - ago,
      readStatus: index < unread ? 0 : 1,
    })),
  )
}

export function newMention({ fullName, headPortraitPath }: Person, deed: Deed): Mention {
  const sender = { senderName: fullName, senderHeadPortrait: headPortraitPath }
  return { ...sender, ...deed, id: randomUUID(), createTime: Date.now(), readStatus: 0 }
}
