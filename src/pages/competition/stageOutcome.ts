import type { Stage } from '@/api/competition/competitions'
import type { WorkStage } from '@/api/competition/works'
import { checkoutScore } from './checkoutScore'
import { matchStrings } from './i18n'

/** Everybody may know how works did in a stage: in the final one, once the whole competition is over. */
export function areResultsOut(
  { isLast, isFinish }: Pick<Stage, 'isLast' | 'isFinish'>,
  isCompetitionOver: boolean,
): boolean {
  return Number(isLast) ? isCompetitionOver : !!Number(isFinish)
}

type Outcome = { result: string; score: string }

/** How a work did in a stage; undefined until the results are out. */
export function outcomeOf(stage: WorkStage, isCompetitionOver: boolean): Outcome | undefined {
  const { competitionProcess, competitionPrize, result = 0, totalScore } = stage
  if (!areResultsOut(competitionProcess, isCompetitionOver)) return undefined
  const prize = competitionPrize?.id ? competitionPrize.name : ''
  return {
    result: competitionProcess.isLast ? prize || matchStrings.prizeless : matchStrings.detailResult[result],
    score: checkoutScore(totalScore),
  }
}
