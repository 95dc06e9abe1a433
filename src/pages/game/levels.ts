import type { GameLevel } from '@/api/ruleTable'

/** Where somebody stands with so much experience. */
export type Standing = {
  /** Missing: below every level. */
  level?: GameLevel
  /** Missing: there is none above. */
  next?: GameLevel
  /** How much of the way to the next level lies behind them, 0 to 1. */
  share: number
  /** "120/300", or "300" at the top. */
  text: string
}

/** `levels` as the firm has set them, in any order. */
export function standingOf(levels: readonly GameLevel[], experience = 0): Standing {
  const fromBelow = [...levels].sort((one, other) => Number(one.exp) - Number(other.exp))
  const next = fromBelow.find(({ exp }) => Number(exp) > experience)
  const reached = next ? fromBelow.slice(0, fromBelow.indexOf(next)) : fromBelow
  return {
    level: reached[reached.length - 1],
    next,
    share: next ? experience / Number(next.exp) : experience ? 1 : 0,
    text: next ? `${experience}/${next.exp}` : String(experience),
  }
}

/** A play has just brought them to a level. At the top one, nobody is told, nor where their experience isn't known. */
export function hasRisen({ level, next }: Standing, experience: number, earned: number): boolean {
  const before = experience - earned
  return !!level && !!next && before >= 0 && before < Number(level.exp)
}
