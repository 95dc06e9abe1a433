import { perMember } from '../../perMember.ts'
import type { DeedBook } from '../record/deeds.ts'
import type { Broadcast } from './broadcasts.ts'

/** Who has watched which broadcast: whoever has been in its room, or opened its recording or its page. */
export function createAudience(): DeedBook<Broadcast> {
  const visitsOf = perMember(() => new Map<string, { begunAt: number; lastAt: number }>())
  return {
    deedOf: (member, { id }) => {
      const visit = visitsOf(member).get(id)
      return visit ? { finishStatus: 2, finishedAt: visit.begunAt, ...visit } : { finishStatus: 0 }
    },
    finish: (member, { id }, at) => {
      const visits = visitsOf(member)
      visits.set(id, { begunAt: visits.get(id)?.begunAt ?? at, lastAt: at })
    },
  }
}
