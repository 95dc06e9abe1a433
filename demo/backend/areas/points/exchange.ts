/*
 * Serves the profile routes that tell the exchange rates, show how much of a credit or class hour
 * balance is left, and turn a part of it into points. The balance comes from the earnings, and the
 * points go into the member's purse. An exchange is first recorded against the earnings and then
 * booked, so a refused one brings no points.
 */
import type { ExchangeKind, ExchangeRule } from '@/api/points/flow'
import type { Area } from '../../index.ts'
import { createEarnings } from './earnings.ts'
import { createPurses } from './purses.ts'

const own = '/api/v1/profile'

/** What a credit and a class hour are worth. */
const rates: ExchangeRule[] = [
  { status: 1, integral: 10 },
  { status: 1, integral: 2.5 },
]

/** Credits and class hours are turned into points. */
export const exchange: Area = (app, { of, sessions }) => {
  const earnings = of(createEarnings)
  type OfKind = { Querystring: { type: string } }

  app.get(`${own}/exchangeRule`, () => rates)
  app.get<OfKind>(`${own}/exchangeAvailable`, (request) => {
    const kind = Number(request.query.type) as ExchangeKind
    // Rounded down to whole units: a balance of 2.7 is offered as 2.
    return { result: Math.floor(earnings.of(sessions.memberOf(request), kind)) }
  })
  app.post<{ Body: { type: string; num: string } }>(`${own}/integralExchange`, (request) => {
    const member = sessions.memberOf(request)
    const [kind, count] = [Number(request.body.type) as ExchangeKind, Number(request.body.num)]
    // Has to come before the booking: it refuses a count that is not above zero or is larger than
    // the balance.
    earnings.exchange(member, kind, count)
    // Three class hours bring 2.5 * 3 = 7.5 points. Rounding to hundredths drops stray digits of
    // the multiplication.
    of(createPurses)(member).book({
      ruleName: kind === 0 ? `${count}学分兑换积分` : `${count}学时兑换积分`,
      typeStr: '兑换',
      score: Math.round(rates[kind]!.integral * count * 100) / 100,
    })
    return {}
  })
}
