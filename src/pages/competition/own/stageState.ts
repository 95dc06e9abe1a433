import type { OwnStage } from '@/api/competition/own'
import { matchStrings } from '../i18n'

/** What happens in a stage now; `now` on the platform's clock. */
export function saichengStatue(stage: OwnStage, now: number): string {
  const { notStart, woeksCollect, worksReview, underway, end } = matchStrings
  const { status, worksCommitBegin, worksCommitEnd, worksJuryBegin, worksJuryEnd } = stage
  const isWithin = (from?: number | null, until?: number | null): boolean =>
    !!from && !!until && from <= now && now < until
  switch (Number(status)) {
    case 1:
      return notStart
    case 2:
      if (isWithin(worksCommitBegin, worksCommitEnd)) return woeksCollect
      return isWithin(worksJuryBegin, worksJuryEnd) ? worksReview : underway
    case 3:
      return end
    default:
      return ''
  }
}
