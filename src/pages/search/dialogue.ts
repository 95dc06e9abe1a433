import type { DialogueAnswer, HitKind, SkillCategories } from '@/api/search'

/** What an answer of the dialogue service means for the learner. */
export type Reply =
  | { does: 'say'; words: string }
  | { does: 'search'; kind: HitKind; keyword: string }
  | { does: 'openCollections' | 'openTasks' | 'findNothing' | 'nothing' }
  | { does: 'offer'; options: string[]; sessionId: string }

/** The codes of the service that aren't the kind to look for themselves. */
const kindOfFunction: Partial<Record<string, HitKind>> = {
  3: 6,
  4: 7,
  5: 3,
  6: 8,
  7: 4,
  12: 5,
  17: 4,
  18: 12,
  19: 10,
}

/** Only the first action of the first response counts; null where there is none. */
export function replyOf({ result }: DialogueAnswer, skills: SkillCategories): Reply | null {
  const response = result?.response_list?.[0]
  const action = response?.action_list?.[0]
  if (!action) return null

  const { type, say: words = '' } = action
  const isAboutSomebody = type === 'satisfy' && response.schema?.intent === 'ASK_WHO'
  if (isAboutSomebody || skills[response.origin ?? ''] === 'built') return { does: 'say', words }
  if (type === 'failure') return { does: 'findNothing' }
  if (type === 'clarify') {
    const options = (action.refine_detail?.option_list ?? []).map(({ option }) => option)
    return { does: 'offer', options, sessionId: result?.session_id ?? '' }
  }
  if (type !== 'event') return { does: 'nothing' }

  const { func } = JSON.parse(action.custom_reply || '{}') as { func?: string | number }
  if (!func) return null
  if (String(func) === '13') return { does: 'openCollections' }
  if (String(func) === '14') return { does: 'openTasks' }
  const keyword = response.schema?.slots?.slice(-1)[0]?.normalized_word ?? ''
  return { does: 'search', kind: kindOfFunction[String(func)] ?? (Number(func) as HitKind), keyword }
}
