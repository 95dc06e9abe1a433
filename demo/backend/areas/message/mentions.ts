import { randomUUID } from 'node:crypto'
import type { Mention } from '@/api/message'
import type { DemoMember } from '../../company.ts'
import { perMember } from '../../perMember.ts'
import { day, hour, minute } from '../../time.ts'

type Line = Omit<Mention, 'id' | 'createTime' | 'readStatus'> & { ago: number }

const lines: Line[] = [
  {
    ago: 12 * minute,
    code: 'course_reply',
    senderName: '周启明',
    sourceTitle: '消防安全入门',
    businessId: 'fire-safety',
    textContent: '<p>黄色是压力偏高，能用；红色才是压力不足，要马上报修。</p>',
  },
  {
    ago: 2 * hour,
    code: 'bar_question_reply',
    senderName: '欧阳慧敏妮',
    sourceTitle: '顾客说“再看看”，你会怎么接话？',
    businessId: 'question-1',
    textContent:
      '<p>我会说：“您慢慢看，这款今天只剩两件，我先帮您留着。”</p><p><img src="app/files/file-map/escape-map.jpg"></p>',
  },
  {
    ago: 5 * hour,
    code: 'bar_discuss_parise',
    senderName: 'Daniel Brooks',
    sourceTitle: '收银机断网时怎么登记订单？请大家说说自己门店的做法，最好附上一张登记表的照片，谢谢！',
    businessId: 'question-2',
    type: 1,
  },
  {
    ago: day,
    code: 'knowledge_discuss',
    senderName: '苏曼',
    sourceTitle: '门店常用话术.pdf',
    businessId: 'knowledge-phrases',
    textContent: '<p>第三页的例子可以换成新款吗？</p>',
  },
  {
    ago: 2 * day,
    code: 'subject_reply',
    senderName: '郑一诺',
    sourceTitle: '新员工三十天',
    businessId: 'subject-newcomer',
    level: 2,
    textContent: '<p>第二周的内容可以先学，不用等。</p>',
  },
  {
    ago: 3 * day,
    code: 'class_reply',
    senderName: '陈若溪',
    sourceTitle: '第一次带团队（冬季班）',
    businessId: 'class-lead',
    textContent: '<p>周四的课改到二楼会议室。</p>',
  },
  {
    ago: 4 * day,
    code: 'microclass_work_comment_reply',
    senderName: '何俊杰',
    sourceTitle: '一分钟讲清退换货',
    businessId: 'works-returns',
    textContent: '<p>讲得真清楚，已经推荐给我们店了。</p>',
  },
]

const unread = 3

/** Who has answered each member, or liked what they wrote. Other areas put a `newMention` in front. */
export function createMentions(): (member: DemoMember) => Mention[] {
  return perMember((member) =>
    lines.map(({ ago, ...line }, index) => ({
      ...line,
      id: `mention-${member.name}-${index + 1}`,
      createTime: Date.now() - ago,
      readStatus: index < unread ? 0 : 1,
    })),
  )
}

export function newMention(
  { fullName, headPortraitPath }: DemoMember,
  deed: Omit<Line, 'ago' | 'senderName' | 'senderHeadPortrait'>,
): Mention {
  const sender = { senderName: fullName, senderHeadPortrait: headPortraitPath }
  return { ...sender, ...deed, id: randomUUID(), createTime: Date.now(), readStatus: 0 }
}
