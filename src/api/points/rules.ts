import { request } from '@/commons/request'

const paths = {
  integralGrade: 'api/v1/profile/integralGrade',
  ratingRule: 'api/v1/profile/ratingRule',
}

/** How points are earned in one part of the platform. */
export type RuleGroup = { aspectType: string; aspectDesc: string; ruleList: PointsRule[] }

/** A sentence in up to three pieces, with a figure between them. */
export type PointsRule = {
  ruleKey: string
  descFirst: string
  descSecond: string
  /** Without it, the sentence has one figure only. */
  descThird?: string
  /** How often. */
  ruleNum?: number
  /** How many points. */
  ruleScore?: number
}

export async function getIntegralGrade(): Promise<RuleGroup[]> {
  const groups = await request.list<RuleGroup>(paths.integralGrade)
  return groups.map((group) => ({ ...group, ruleList: group.ruleList ?? [] }))
}

/** What a learner is called from so many points on. */
export type PointsGrade = { gradeScore?: number; gradeName: string; cover?: string }

export function getRatingRule(): Promise<PointsGrade[]> {
  return request.list(paths.ratingRule)
}
