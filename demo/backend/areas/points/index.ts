/*
 * Sets up the parts of the points area on the app, then adds two things of its own: the paged list
 * of a member's purse entries, and a command that books points by hand. Both reach the purses
 * through the same `purseOf`.
 */
import type { Area } from '../../index.ts'
import { eachAs, only, pageOf, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { exchange } from './exchange.ts'
import { lottery } from './lottery/index.ts'
import { mall } from './mall/index.ts'
import { createPurses } from './purses.ts'
import { ranking } from './ranking.ts'
import { rules } from './rules.ts'
import { tips } from './tips.ts'

/** What members have earned and spent, and what there is for it. */
export const area: Area = (app, demo) => {
  for (const part of [exchange, rules, tips, mall, lottery, ranking]) part(app, demo)
  const { commands, company, of, sessions } = demo
  const purseOf = of(createPurses)

  app.get<Paged>('/api/v1/system/integral-detail/person-list', (request) =>
    eachAs(pageOf(purseOf(sessions.memberOf(request)).entries, request.query), (entry) =>
      only(entry, 'createTime', 'ruleName', 'score', 'typeStr', 'availableScore'),
    ),
  )
  commands.set('givePoints', {
    says: 'Give points to (or take them from, with a minus)',
    asks: { account: 'learner', points: '500' },
    // An unknown account is refused before anything is booked. The text '-200' becomes a score of
    // -200 and so takes points away.
    does: ({ account = '', points }) =>
      purseOf(company.findMember(account) ?? refuse(3, 404)).book({
        ruleName: '管理员调整',
        typeStr: '其他',
        score: Number(points),
      }),
  })
}
