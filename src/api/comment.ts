import { request } from '@/commons/request'
import type { Rule } from './rules'

const paths = {
  forbidden: 'api/v1/system/forbidden',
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
