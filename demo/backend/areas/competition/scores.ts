import type { SignUp } from '@/api/competition/competitions'
import type { DemoMember } from '../../company.ts'
import { perMember } from '../../perMember.ts'

/** What somebody has given for a work in one stage, in hundredths of a point. */
export type WorkScore = { memberId: string; processWorksId: string; score: number }

export function scoreBy(member: DemoMember, scores: WorkScore[], entry: { id: string }): number | undefined {
  return scores.find(({ memberId, processWorksId }) => memberId === member.id && processWorksId === entry.id)
    ?.score
}

/** The code of the refusal. */
export const timeIsOver = 80019

export const createJuryScores = (): WorkScore[] => []
export const createAudienceScores = (): WorkScore[] => []

/** What each member has signed up for, by the competition's id. */
export const createSignUps = (): ((member: DemoMember) => Map<string, SignUp>) =>
  perMember(
    ({ id }) =>
      new Map<string, SignUp>(id === 'member-learner' ? [['contest-lessons', { reviewStatus: 1 }]] : []),
  )
