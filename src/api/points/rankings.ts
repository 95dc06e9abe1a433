import { request } from '@/commons/request'

const courseTotal = 'api/v1/course-study/course-total'
const system = 'api/v1/system'

const paths = {
  rankCourseUrl: `${courseTotal}/course-finish-count`,
  rankStudyTimeUrl: `${courseTotal}/course-study-time`,
  rankCourseHour: `${system}/course-hour/rank-app`,
  rankCredit: `${system}/credit/rank-app`,
  rankIntegralUrl: `${system}/integral-result/rank-app`,
  finishCount: `${courseTotal}/my-finish-count-rank`,
  finishTime: `${courseTotal}/my-study-time-rank`,
}

/** What colleagues are compared by. */
export type RankType = 'course' | 'time' | 'hour' | 'credit' | 'integral'

/** Among whom, and since when. */
export type RankScope = {
  organizationId: string
  /** Codes of the home page's settings, which go to the platform as they are. */
  dataRange: string
  displayMode?: string
  /** Only those to whom this business unit's home is shown. */
  businessHomeId?: string
}

export type RankEntry = {
  id: string
  memberName: string
  organizationName: string
  /** Path of the picture. */
  avater: string
  /** Courses, seconds, class hours, credits or points. */
  amount: number
}

type SentEntry = {
  memberName?: string
  avater?: string
  headPortrait?: string
  organizationName?: string
  orgName?: string
} & Partial<Record<(typeof rankings)[RankType]['amount'], number>>

/** The path of each ranking, and where its entries keep what they are compared by. */
const rankings = {
  course: { path: paths.rankCourseUrl, amount: 'count' },
  time: { path: paths.rankStudyTimeUrl, amount: 'studyTime' },
  hour: { path: paths.rankCourseHour, amount: 'courseHour' },
  credit: { path: paths.rankCredit, amount: 'studyScore' },
  integral: { path: paths.rankIntegralUrl, amount: 'totalScore' },
} as const

const most = 100
const shortestStudySeconds = 60

export type RankList = {
  items: RankEntry[]
  /** The learner's own place, where the list tells it. */
  rank?: number
}

export async function getRankList(type: RankType, scope: RankScope): Promise<RankList> {
  const { path, amount } = rankings[type]
  const { businessHomeId, ...query } = queryOf(scope)
  const isOfStudy = type === 'course' || type === 'time'
  const unit = isOfStudy ? ofUnit(businessHomeId) : { businessHomeId }
  const answer = await request.get<SentEntry[] | { data?: SentEntry[]; rank?: number }>(path, {
    ...query,
    ...unit,
  })
  const { data, rank } = Array.isArray(answer) ? { data: answer } : (answer ?? {})
  const items = (data ?? [])
    .map((sent, at) => ({
      id: String(at),
      memberName: sent.memberName ?? '',
      organizationName: sent.organizationName || sent.orgName || '',
      avater: sent.avater || sent.headPortrait || '',
      amount: sent[amount] ?? 0,
    }))
    .filter((entry) => type !== 'time' || entry.amount > shortestStudySeconds)
  return { items, rank }
}

/** The learner's own place among all: 0 where they have none. Only these two rankings tell it beside their lists. */
export async function getOwnRank(type: 'course' | 'time', scope: RankScope): Promise<number> {
  const { businessHomeId, ...query } = queryOf(scope)
  const params = { ...query, ...ofUnit(businessHomeId) }
  if (type === 'course') return (await finishCountApi(params))?.rank || 0
  const { rank, studyTime } = (await finishTimetApi(params)) ?? {}
  return (studyTime ?? 0) < shortestStudySeconds ? 0 : rank || 0
}

type Query = Record<string, string | number | undefined>

function finishCountApi(query: Query): Promise<{ rank?: number } | null> {
  return request.get(paths.finishCount, query)
}

function finishTimetApi(query: Query): Promise<{ rank?: number; studyTime?: number } | null> {
  return request.get(paths.finishTime, query)
}

function queryOf({ organizationId, dataRange, displayMode, businessHomeId }: RankScope) {
  return { size: most, organizationId, type: dataRange, displayMode, businessHomeId }
}

const ofUnit = (id: string | undefined): Query => (id ? { audienceType: 1, bussinessId: id } : {})
