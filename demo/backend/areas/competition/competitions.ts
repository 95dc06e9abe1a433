import type { Demo } from '../../index.ts'
import { day } from '../../time.ts'

export type DemoCompetition = {
  id: string
  name: string
  organization: { name: string }
  startTime: number
  endTime: number
}

/** What somebody has handed in. */
export type DemoWork = { id: string; name: string; competitionId: string; memberId: string }

/** Works that colleagues judge: two competitions are under way, one is still to come. */
export function createCompetitions({ company }: Demo): {
  competitions: DemoCompetition[]
  works: DemoWork[]
} {
  const now = Date.now()
  const [sales, , safety, people] = company.departments
  return {
    competitions: [
      {
        id: 'contest-window',
        name: '橱窗陈列大赛',
        organization: { name: sales!.name },
        startTime: now - 6 * day,
        endTime: now + 20 * day,
      },
      {
        id: 'contest-lessons',
        name: '一分钟微课大赛',
        organization: { name: people!.name },
        startTime: now - 15 * day,
        endTime: now + 15 * day,
      },
      {
        id: 'contest-safety',
        name: '安全知识擂台赛',
        organization: { name: safety!.name },
        startTime: now + day,
        endTime: now + 12 * day,
      },
    ],
    works: [
      {
        id: 'works-returns',
        name: '一分钟讲清退换货',
        competitionId: 'contest-lessons',
        memberId: 'member-learner',
      },
    ],
  }
}
