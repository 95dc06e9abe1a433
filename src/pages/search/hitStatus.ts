import type { Hit } from '@/api/search'
import { classTerms } from '@/commons/i18n/classTerms'
import { searchStrings } from './i18n'

export type HitStatus = { text: string; isUnderWay: boolean }

type Texts = Partial<Record<string | number, string>>

/** How far a live broadcast, a competition, an exam ... is; nothing for kinds and codes that have no word for it. */
export function statusOf(hit: Hit): HitStatus | null {
  const { live, game, exam, research } = searchStrings
  switch (hit.resourceType) {
    case 3:
      return status(live, hit.liveStatus, [2])
    case 5:
      return status(game, hit.gameStatus, [2])
    case 6:
      return status(exam, hit.examStatus, [4, 5])
    case 7:
      return status(research, hit.researchStatus, [3])
    case 8:
      // A draft is nobody's business yet.
      return status({ ...classTerms.status, 1: undefined }, hit.trainStatus, [2])
    default:
      return null
  }
}

function status(texts: Texts, code = 0, underWay: number[]): HitStatus | null {
  const text = texts[code] ?? texts.other
  if (!text) return null
  return { text: searchStrings.status(text), isUnderWay: underWay.includes(code) }
}
