import type { WorkStage } from '@/api/competition/works'
import { checkoutScore } from './checkoutScore'
import { matchStrings } from './i18n'

type Outcome = { result: string; score: string }

/** How a work did in a stage; undefined until that is public. The final stage is when the whole competition is over. */
export function outcomeOf(stage: WorkStage, isCompetitionOver: boolean): Outcome | undefined {
  const { competitionProcess, competitionPrize, result = 0, totalScore } = stage
  const { isLast, isFinish } = competitionProcess
  if (isLast ? !isCompetitionOver : !isFinish) return undefined
  const prize = competitionPrize?.id ? competitionPrize.name : ''
  return {
    result: isLast ? prize || matchStrings.prizeless : matchStrings.detailResult[result],
    score: checkoutScore(totalScore),
  }
}
