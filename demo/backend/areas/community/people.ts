import type { AskExpertRecord, AskMember } from '@/api/community/records'
import { colleagues } from '../comment/discussions.ts'
import type { DemoMember } from '../../company.ts'
import { pathOf } from '../../files.ts'
import type { Demo } from '../../index.ts'

export type DemoExpert = Omit<AskExpertRecord, 'member' | 'attention' | 'expertTopics'> & {
  memberId: string
  topicIds: string[]
}

export type People = {
  /** Everybody who may have written something. */
  find: (id: string) => AskMember
  experts: DemoExpert[]
  /** Colleagues of "teacher" are experts. */
  expertOf: (member: DemoMember) => DemoExpert | undefined
  /** Colleagues of "manager" keep these topics in order. */
  managedBy: (member: DemoMember) => string[]
  /** Who writes the feed. */
  authorIds: string[]
}

const introductions = [
  '门店工作十二年，带过三十多位新同事，喜欢把复杂的事讲简单。',
  '热线服务组组长，擅长安抚着急的顾客。',
  '注册安全工程师，负责全国门店的消防检查。',
  '陈列师，相信好看的货架自己会说话。',
  '从店员到区域经理，愿意聊聊怎么带团队。',
]
const grounds = ['#51708a', '#8a5a78', '#3c7d6d', '#b06a3c', '#6d6199', '#b3594f']
/** They write, too. */
const others = ['member-newcomer', 'member-learner', 'member-teacher', 'member-manager']
const managedTopics = ['topic-store', 'topic-customer', 'topic-fire', 'topic-newcomer']

export function createPeople({ company, files }: Demo): People {
  const portraits = colleagues.map((name, at) => {
    const bytes = Buffer.from(drawPortrait(name, grounds[at % grounds.length]!))
    return pathOf(files.add({ id: `portrait-${at}`, name: 'portrait.svg', type: 'image/svg+xml', bytes }))
  })
  const topics = company.topicTypes.flatMap((type) => type.topics)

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
  const experts = ['member-teacher', ...colleagues.map((_, at) => `colleague-${at}`)].map(expert)
  // One whose role rests.
  experts.at(-1)!.activeStatus = 2

  function expertOf(member: DemoMember): DemoExpert | undefined {
    const known = experts.find(({ memberId }) => memberId === member.id)
    if (known || !member.roles.includes('expert')) return known
    const created = { ...expert(member.id, 0), careNum: 0 }
    experts.push(created)
    return created
  }

  return {
    find: (id) => {
      const member = company.members.find((member) => member.id === id)
      const at = Number(/^colleague-(\d+)$/.exec(id)?.[1] ?? -1)
      const isExpert = experts.some(({ memberId, activeStatus }) => memberId === id && activeStatus === 1)
      return {
        id,
        fullName: member?.fullName ?? colleagues[at] ?? '',
        headPortraitPath: member?.headPortraitPath ?? portraits[at],
        isExpert,
      }
    },
    experts,
    expertOf,
    managedBy: ({ name }) => (/^manager\b/.test(name) ? managedTopics : []),
    authorIds: colleagues.flatMap((_, at) => [`colleague-${at}`, others[at % others.length]!]),
  }
}

/** The last sign of the name, as people without a photo have it. */
function drawPortrait(name: string, ground: string): string {
  const sign = /^[A-Z]/.test(name) ? name.charAt(0) : name.slice(-1)
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><path fill="${ground}" d="M0 0h96v96H0z"/>
<text x="48" y="64" fill="#fff" font-family="sans-serif" font-size="44" text-anchor="middle">${sign}</text></svg>`
}
