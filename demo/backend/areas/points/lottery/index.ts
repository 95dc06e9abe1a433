/*
 * Runs the lotteries: tells what each one offers, draws prizes, lists what was won and lets
 * members claim it. Each member has a `Ticket` with the wins and a count of draws by lottery; a
 * draw adds to the count and, unless it is a blank, to the wins. A claim finds the win by its id
 * and changes it in place. Points leave the purse at a paid draw, but those that are won enter it
 * at the claim.
 */
import { randomUUID } from 'node:crypto'
import type { Claim, DrawnPrize, LotteryInfo, Winner, WonPrize } from '@/api/points/lottery'
import type { DemoMember } from '../../../company.ts'
import type { Area } from '../../../index.ts'
import { eachAs, oneOf, pageOf, type ById, type Paged } from '../../../lists.ts'
import { perMember } from '../../../perMember.ts'
import { refuse } from '../../../refusal.ts'
import { day, hour } from '../../../time.ts'
import { createPurses } from '../purses.ts'
import { isOldHand } from '../../record/past.ts'
import { createLotteries, type DemoLottery, type DemoPrize } from './lotteries.ts'
import { drawPrize } from './prizes.ts'

const root = '/api/v1/microclass'
const activity = `${root}/front/lottery-activity`

/** What a member has won. Whoever draws a blank has no record of it. */
type Won = WonPrize & { integral?: number }
type Ticket = {
  won: Won[]
  /** By lottery. */ draws: Map<string, number>
  /** For tests: the next cell. */ next?: number
}

export const lottery: Area = (app, demo) => {
  const { commands, company, of, sessions } = demo
  const lotteries = of(createLotteries)
  const purseOf = of(createPurses)
  // A ticket starts with the wins that `pastOf` makes up from the second lottery, the one that is
  // over. Its draws start empty, so these old wins use up no free draw.
  const ticketOf = perMember((member): Ticket => ({ won: pastOf(member, lotteries[1]!), draws: new Map() }))

  // With one free draw: 1 - 0 leaves 1 at first and 1 - 1 = 0 after a draw. After three, 1 - 3 is
  // held at 0.
  const freeCount = (member: DemoMember, { id, free }: DemoLottery): number =>
    Math.max(0, free - (ticketOf(member).draws.get(id) ?? 0))
  const isOpen = ({ beginTime, endTime }: DemoLottery): boolean =>
    beginTime <= Date.now() && Date.now() <= endTime
  const infoFor = (member: DemoMember, lottery: DemoLottery): LotteryInfo => {
    const { id, name, integral, lotteryTactic, beginTime, endTime, prizes } = lottery
    // Prizes are cut down to cell, name and picture, which keeps their weights out of the answer.
    return {
      ...{ id, name, integral, lotteryTactic, beginTime, endTime },
      prizes: prizes.map(({ order, name, imgPath }) => ({ order, name, imgPath })),
      freeCount: freeCount(member, lottery),
      ownerIntegral: purseOf(member).totalScore,
      systemCurrentTime: Date.now(),
    }
  }

  /** The one that the mall runs just now. */
  app.get(`${activity}/activity-info`, (request) =>
    infoFor(sessions.memberOf(request), lotteries.find(isOpen)!),
  )
  app.get<ById>(`${activity}/activity-info/:id`, (request) =>
    infoFor(sessions.memberOf(request), oneOf(lotteries, request.params.id)),
  )
  app.get<ById>(`${root}/lottery-activity/open-details/:id`, (request) => ({
    description: oneOf(lotteries, request.params.id).notice,
  }))
  app.post<{ Body: { activityId: string } }>(`${activity}/scan-code`, (request) => {
    oneOf(lotteries, request.body.activityId)
    return {}
  })

  /* Drawing */

  type Draw = { Querystring: { activityId: string; moduleType: string } }
  // A GET that changes things: each call that arrives here counts as a draw and may cost points.
  // With the header below, a browser may answer the same address from its cache for 60 seconds,
  // and then nothing is drawn.
  app.get<Draw>(`${activity}/lottery`, (request, reply): DrawnPrize => {
    // As a careless platform does.
    void reply.header('Cache-Control', 'max-age=60')
    const member = sessions.memberOf(request)
    const lottery = oneOf(lotteries, request.query.activityId)
    // Stands before booking and counting, so that a draw outside the dates costs nothing.
    if (!isOpen(lottery)) refuse(3)
    const ticket = ticketOf(member)
    // Must be asked before the count goes up below. On the first draw the count is still 0, one
    // free draw is left and nothing is booked; on the second none is left and 50 points are taken.
    if (!freeCount(member, lottery))
      purseOf(member).book({
        ruleName: lottery.name,
        typeStr: '抽奖',
        score: -lottery.integral,
        businessId: lottery.id,
      })
    ticket.draws.set(lottery.id, (ticket.draws.get(lottery.id) ?? 0) + 1)

    // A cell set by `nextPrize` goes before chance. If none is set, or no prize has that number,
    // as with 13 among twelve cells, the weights decide.
    const prize = lottery.prizes.find(({ order }) => order === ticket.next) ?? anyOf(lottery.prizes)
    // Cleared even when it matched no cell, so the command holds for a single draw.
    ticket.next = undefined
    const { prizeType, integral, name: lotteryPrizeName, id: lotteryPrizeId, order } = prize
    const id = randomUUID()
    // Compared with `undefined` because points have type 0, which a plain truth test would take
    // for a blank. The new win goes to the front, and its id is the one in the answer, by which it
    // is claimed later.
    if (prizeType !== undefined)
      ticket.won.unshift({
        ...{ id, lotteryPrizeName, prizeType, integral },
        source: request.query.moduleType === '1' ? 1 : 0,
        lotteryTime: Date.now(),
        status: 0,
      })
    return {
      ...{ id, lotteryPrizeId, lotteryPrizeName, prizeType, integral },
      lotteryPrize: { order },
      isPrize: prizeType === undefined ? 0 : 1,
    }
  })
  commands.set('nextPrize', {
    says: 'The lottery light stops next on cell',
    asks: { account: 'learner', order: '5' },
    // Made a number because the draw compares cells with `===`: '5' would match none.
    does: ({ account = '', order }) =>
      (ticketOf(company.findMember(account) ?? refuse(3, 404)).next = Number(order)),
  })

  /* What was won */

  const recordOf = ({ integral: _integral, ...record }: Won): WonPrize => record
  app.get<{ Querystring: { activityId: string } }>(`${root}/lottery-record/roll-records`, (request) =>
    winnersOf(oneOf(lotteries, request.query.activityId), demo.company.members),
  )
  app.get<Paged & { Querystring: { exchangeStatus?: string } }>(
    `${root}/lottery-record/person-record`,
    (request) => {
      // The text '0' is not empty, so it does filter, for wins not yet claimed. An empty or
      // missing status lists them all.
      const { exchangeStatus = '' } = request.query
      const { won } = ticketOf(sessions.memberOf(request))
      return eachAs(
        pageOf(
          won.filter(({ status }) => !exchangeStatus || status === Number(exchangeStatus)),
          request.query,
        ),
        recordOf,
      )
    },
  )
  app.get<ById>(`${root}/lottery-record/:id`, (request) =>
    recordOf(oneOf(ticketOf(sessions.memberOf(request)).won, request.params.id)),
  )
  app.put<ById & { Body: Claim }>(`${activity}/exchange-student/:id`, (request) => {
    const member = sessions.memberOf(request)
    // Looked up among the member's own wins. The changes below are made on the object found, so
    // the lists show them too.
    const prize = oneOf(ticketOf(member).won, request.params.id)
    const { name, address, phone } = request.body
    // Only status 0 can be claimed, which keeps points from being booked twice. Goods, type 1,
    // also need an address.
    if (prize.status || (prize.prizeType === 1 && !address)) refuse(3)
    if (prize.prizeType === 1) Object.assign(prize, { name, address, phone })
    else purseOf(member).book({ ruleName: '抽中积分', typeStr: '抽奖', score: prize.integral ?? 0 })
    // Somebody has to pack the parcel first.
    Object.assign(prize, { status: prize.prizeType === 1 ? 1 : 2, exchangeTime: Date.now() })
    return { status: prize.status }
  })

  app.get<{ Params: { file: string } }>('/app/prizes/:file', (request, reply) =>
    reply.type('image/svg+xml').send(drawPrize(request.params.file) ?? refuse(3, 404)),
  )
}

/**
 * Draws by weight. The weights of the twelve cells add up to 96, so the cup with its 2 comes up in
 * about 2 of 96 draws.
 */
function anyOf(prizes: DemoPrize[]): DemoPrize {
  let place = Math.random() * prizes.reduce((sum, { weight }) => sum + weight, 0)
  // Takes one weight after another off `place` until it falls below zero. From 15: 15 - 14 = 1,
  // then 1 - 2 = -1, which is the second cell. The first prize stands in if none gets there.
  return prizes.find(({ weight }) => (place -= weight) < 0) ?? prizes[0]!
}

/** Of a lottery that hasn't begun, nobody has won anything. */
function winnersOf({ prizes, beginTime }: DemoLottery, members: DemoMember[]): Winner[] {
  if (beginTime > Date.now()) return []
  const won = prizes.filter(({ prizeType }) => prizeType !== undefined)
  // Twelve members at most, fewer if the company is small. With nine winning cells, steps of 5
  // give 0, 5, 1, 6, 2 and so on, and all nine come up before one is repeated.
  return members.slice(7, 19).map(({ id, fullName }, at) => ({
    id: `winner-${id}`,
    member: { fullName },
    lotteryPrizeName: won[(at * 5) % won.length]!.name,
  }))
}

/** What old hands have won in former lotteries. */
function pastOf(member: DemoMember, { prizes }: DemoLottery): Won[] {
  const won = prizes.filter(({ prizeType }) => prizeType !== undefined)
  return Array.from({ length: isOldHand(member) ? 25 : 0 }, (_, at): Won => {
    const { name: lotteryPrizeName, prizeType = 0, integral } = won[(at * 5) % won.length]!
    // From 31 days and 5 hours ago back to 79 days and 5 hours, two days apart. That puts the
    // newest first, as a draw does, and keeps all 25 within the past lottery, which ran from 90 to
    // 30 days ago.
    const lotteryTime = Date.now() - (31 + at * 2) * day - 5 * hour
    // The first two are still to be claimed. The third has index 10 % 9 = 1, the cup, and so waits
    // to be sent with status 1; the rest are done.
    const status = at < 2 ? 0 : at === 2 && prizeType === 1 ? 1 : 2
    const isSent = prizeType === 1 && status > 0
    return {
      id: `won-${member.id}-${at}`,
      ...{ lotteryPrizeName, prizeType, integral, status, lotteryTime },
      source: at % 7 === 6 ? 2 : at % 3 === 0 ? 1 : 0,
      ...(status && { exchangeTime: lotteryTime + 2 * hour }),
      ...(isSent && { name: member.fullName, phone: member.phone, address: '上海市静安区人民路 128 号' }),
      ...(isSent && status === 2 && { expressNumber: `SF${1_300_000_000 + at * 7_654_321}` }),
    }
  })
}
