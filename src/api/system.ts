import { request } from '@/commons/request'
import type { Rule } from './rules'

const paths = {
  forbidden: 'api/v1/system/forbidden',
  search: 'api/v1/help-center/indexSearch',
  courseRank: 'api/v1/course-study/course-total/my-finish-count-rank',
  timeRank: 'api/v1/course-study/course-total/my-study-time-rank',
}

/** Areas in which a firm can stop people from writing. */
export const speechAreas = {
  course: 1,
  subject: 2,
  classDiscussion: 4,
  goods: 6,
  community: 7,
  competition: 9,
} as const

type SpeechArea = (typeof speechAreas)[keyof typeof speechAreas]

/** `estoppelBool`: nobody may write here now. `showHistory`: what was written before stays to be read. */
export type SpeechBan = { estoppelBool?: boolean; showHistory?: boolean }

export async function forbiddenKeyApi(area: SpeechArea): Promise<SpeechBan> {
  const rule = await request.get<Rule | null>(paths.forbidden)
  if (!rule?.value) return { showHistory: true }
  const ban = JSON.parse(rule.value) as SpeechBan & { open?: boolean; modules?: (string | number)[] }
  const isBanned = ban.open && ban.modules?.some((banned) => Number(banned) === area)
  return isBanned ? { ...ban, estoppelBool: true } : { showHistory: true }
}

type Query = Record<string, string | number | undefined>

/** The search across all areas. */
export async function indexSearchApi<Hit>(query: Query): Promise<{ items: Hit[]; recordCount: number }> {
  const answer = await request.get<{ items?: Hit[]; recordCount?: number } | null>(paths.search, query)
  return { items: answer?.items ?? [], recordCount: answer?.recordCount ?? 0 }
}

/** The learner's own place by finished courses. */
export function finishCountApi(query: Query): Promise<{ rank?: number }> {
  return request.get(paths.courseRank, query)
}

/** The learner's own place by study time, in seconds. */
export function finishTimetApi(query: Query): Promise<{ rank?: number; studyTime?: number }> {
  return request.get(paths.timeRank, query)
}
