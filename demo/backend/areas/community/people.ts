/*
 * Works out from the company's members and topics who the experts, the managers and the authors of
 * the feed are. createPeople builds the list of experts once, and the functions it returns share
 * it. expertOf may add to that list, after which find reports the new member as an expert too.
 */
import type { AskExpertRecord, AskMember } from '@/api/community/records'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'

export type DemoExpert = Omit<AskExpertRecord, 'member' | 'attention' | 'expertTopics'> & {
  memberId: string
  topicIds: string[]
}

export type People = {
  /** Everybody who may have written something. */
  find: (id: string) => AskMember & { id: string }
  /**
   * Not a fixed list: expertOf appends to it, so read it anew instead of keeping a copy.
   */
  experts: DemoExpert[]
  /** Colleagues of "teacher" are experts. */
  expertOf: (member: DemoMember) => DemoExpert | undefined
  /** Colleagues of "manager" keep these topics in order. */
  managedBy: (member: DemoMember) => string[]
  /** Who writes the feed. */
  authorIds: string[]
}

const introductions = [
  '注册安全工程师，负责全国门店的消防检查。',
  '门店工作十二年，带过三十多位新同事，喜欢把复杂的事讲简单。',
  '收银台前站了八年，擅长安抚着急的顾客。',
  '陈列师，相信好看的货架自己会说话。',
  '从店员到区域经理，愿意聊聊怎么带团队。',
]
/** They write, too. */
const others = ['戚雨薇', '林晓雯', '周启明', '陈若溪']
/**
 * All managers get these same four. They should be ids of real topics, since the count of managed
 * topics takes them as they are, while the list shows only those it finds.
 */
const managedTopics = ['topic-store', 'topic-customer', 'topic-fire', 'topic-newcomer']

export function createPeople({ company }: Demo): People {
  // The people of the Shanghai shops like to write, and know a lot.
  const colleagues = company.members
    .filter(({ organization }) => organization.id === 'team-shanghai')
    .slice(0, 8)
    .map(({ id }) => id)
  const topics = company.topicTypes.flatMap((type) => type.topics)

  // All values follow from the position. At 3 that is 269 for careNum, subscription 1, 25 for
  // subscriptionIntegral, and the topics at 1, 5, 9 and so on, as number plus 3 must divide by 4.
  const expert = (memberId: string, at: number): DemoExpert => ({
    id: `expert-${memberId}`,
    memberId,
    introduce: introductions[at % introductions.length]!,
    careNum: 320 - 17 * at,
    topicIds: topics.filter((_, number) => (number + at) % 4 === 0).map(({ id }) => id),
    subscription: at % 3 === 0 ? 1 : 0,
    subscriptionIntegral: 10 + 5 * at,
    activeStatus: 1,
    auditStatus: 1,
    auditTopicCount: 0,
  })
  const experts = ['member-teacher', ...colleagues].map(expert)
  // One whose role rests.
  experts.at(-1)!.activeStatus = 2

  function expertOf(member: DemoMember): DemoExpert | undefined {
    const known = experts.find(({ memberId }) => memberId === member.id)
    if (known || !member.roles.includes('expert')) return known
    // Made on first request and stored, so the next call finds the same record.
    const created = { ...expert(member.id, 0), careNum: 0 }
    experts.push(created)
    return created
  }

  return {
    find: (id) => {
      const member = company.members.find((member) => member.id === id)
      // Only activeStatus 1 counts, so the resting expert is not shown as one. An unknown id does
      // not fail but gets an empty name.
      const isExpert = experts.some(({ memberId, activeStatus }) => memberId === id && activeStatus === 1)
      return { id, fullName: member?.fullName ?? '', headPortraitPath: member?.headPortraitPath, isExpert }
    },
    experts,
    expertOf,
    // The word boundary lets "manager" and "manager-2" in, but not "managers".
    managedBy: ({ name }) => (/^manager\b/.test(name) ? managedTopics : []),
    authorIds: colleagues.flatMap((id, at) => [id, company.named(others[at % others.length]!).id]),
  }
}
