import type { DemoMember } from '../../company.ts'
import { perMember } from '../../perMember.ts'
import type { Deed, DeedBook } from '../record/deeds.ts'
import type { Broadcast } from './broadcasts.ts'

export type Audience = DeedBook<Broadcast> & {
  /** Somebody opens its page: there may be nothing to watch yet, or no more. */
  visit: (member: DemoMember, broadcast: Broadcast) => void
}

/** Who has watched which broadcast: on air, its recording, or on the site where it is held. */
export function createAudience(): Audience {
  const visitsOf = perMember(() => new Map<string, Pick<Deed, 'begunAt' | 'lastAt' | 'finishedAt'>>())
  const come = (
    member: DemoMember,
    { id }: Broadcast,
    at: number,
    news: Pick<Deed, 'finishedAt'> = {},
  ): void => {
    const visits = visitsOf(member)
    visits.set(id, { begunAt: at, ...news, ...visits.get(id), lastAt: at })
  }
  return {
    visit: (member, broadcast) => come(member, broadcast, Date.now()),
    deedOf: (member, { id }) => {
      const visit = visitsOf(member).get(id)
      return visit ? { finishStatus: visit.finishedAt ? 2 : 1, ...visit } : { finishStatus: 0 }
    },
    finish: (member, broadcast, at) => come(member, broadcast, at, { finishedAt: at }),
  }
}
