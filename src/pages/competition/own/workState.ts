import type { OwnStage, OwnWork, StageEntry } from '@/api/competition/own'
import type { FactStatus } from '@/components/list/factCard'
import { matchStrings } from '../i18n'

/** How a work stands in a stage. What comes as a number or a yes is the same. */
type Standing = Pick<StageEntry, 'review' | 'result' | 'competitionPrize'> & {
  stage?: Pick<OwnStage, 'isLast' | 'isFinish'> | null
  competition?: { isFinish?: unknown } | null
}

const accepted = 1

export function getStatusText(standing: Standing): FactStatus {
  const { review = 0, result = 0, stage, competition, competitionPrize } = standing
  const { reviewMap, prizeMap, resultMap } = matchStrings
  if (Number(review) !== accepted) {
    return { text: reviewMap[review] ?? '', tone: Number(review) ? 'red' : 'orange' }
  }
  if (Number(stage?.isLast)) {
    if (!Number(competition?.isFinish)) return { text: prizeMap[0], tone: 'orange' }
    return competitionPrize?.id ? { text: prizeMap[1], tone: 'green' } : { text: prizeMap[2], tone: 'red' }
  }
  if (!Number(stage?.isFinish)) return { text: resultMap[0], tone: 'orange' }
  const tones = ['grey', 'green', 'red'] as const
  return { text: resultMap[result] ?? '', tone: tones[result] ?? 'grey' }
}

export function statusOfWork(work: OwnWork): FactStatus {
  const { processWorks, competitionProcess, competitionInfo, competitionPrize } = work
  return getStatusText({
    ...processWorks,
    stage: competitionProcess,
    competition: competitionInfo,
    competitionPrize,
  })
}

/** Whoever opens anything else finds no page. */
export const hasPage = ({ review }: Pick<StageEntry, 'review'>): boolean => Number(review) === accepted

/** The name of what a work has won, once everybody may know. */
export function prizeName({
  stage,
  competition,
  competitionPrize,
}: Pick<Standing, 'stage' | 'competition' | 'competitionPrize'>): string {
  const isOut = !!Number(stage?.isLast) && !!Number(competition?.isFinish)
  return (isOut && competitionPrize?.name) || ''
}
