import type { Figures, SentRankRow } from '@/api/boardFigures'
import { dayOf, dayStart, hour, timeOf } from '../../time.ts'
import { grouped, peopleOf, percentOf, shortDate, within, type Counted } from './counted.ts'
import type { Visit } from './firmYear.ts'

const countOf = (visits: Visit[], ...terminals: Visit['terminal'][]): number =>
  visits.filter(({ terminal }) => terminals.includes(terminal)).length

const byTerminal = (visits: Visit[]) => ({
  pcVisitors: countOf(visits, 'pc'),
  appVisitors: countOf(visits, 'ios', 'android'),
  h5Visitors: countOf(visits, 'h5'),
})

function byFrequency(visits: Visit[]): Required<Figures['LoginNumber']> {
  const times = grouped(visits, ({ member }) => member.id).map(([, own]) => own.length)
  const between = (least: number, most: number): number =>
    times.filter((count) => count >= least && count <= most).length
  return {
    part1MemberNum: between(1, 1),
    part2MemberNum: between(2, 3),
    part3MemberNum: between(4, 10),
    part4MemberNum: between(11, Infinity),
  }
}

/** Who signs in, when, where and how; by the key in the widget's address. */
export function signInFigures({ board, spans, visits }: Counted, memberCount: number) {
  return {
    loginRate: (): Figures['PlatformLoginRates'] => ({
      activeRate: percentOf(peopleOf(visits), memberCount),
    }),

    loginCase: (): Figures['LoginCase'] => {
      const now = Date.now()
      const month = within(visits, { from: timeOf(`${dayOf(now).slice(0, 7)}-01 00:00`), to: now })
      return {
        monthMemberNum: peopleOf(month),
        monthVisitors: month.length,
        dayMemberNum: peopleOf(within(visits, { from: dayStart(now), to: now })),
        region: grouped(visits, ({ city }) => city.city).map(([, own]) => ({
          ...own[0]!.city,
          totalVisitors: own.length,
        })),
      }
    },

    loginTrend: (): Figures['MonthlySumLogin'] => ({
      type: board.type,
      data: spans.map((span) => {
        const own = within(visits, span)
        const figures = { totalMemberNum: peopleOf(own), totalVisitors: own.length, ...byTerminal(own) }
        return { date: shortDate(span), ...figures }
      }),
    }),

    loginFrequency: (): Figures['LoginFrequency'] => ({
      type: board.type,
      data: spans.map((span) => ({ date: shortDate(span), ...byFrequency(within(visits, span)) })),
    }),

    loginNumber: (): Figures['LoginNumber'] => byFrequency(visits),

    loginTerminal: (): Figures['LoginTerminals'] => ({
      ...byTerminal(visits),
      appIosVisitors: countOf(visits, 'ios'),
      appAndroidVisitors: countOf(visits, 'android'),
    }),

    loginTime: (): Figures['LoginTime'] => ({
      ...byTerminal(visits),
      loginTimeBucket: Array.from({ length: 24 }, (_, hourOfDay) => ({
        date: String(hourOfDay).padStart(2, '0'),
        ...byTerminal(visits.filter(({ at }) => (Math.floor(at / hour) + 8) % 24 === hourOfDay)),
      })),
    }),

    loginWay: (): Figures['LoginWay'] =>
      Object.fromEntries(
        grouped(visits, ({ way }) => way).map(([way, own]) => [`${way}Visitors`, own.length]),
      ),

    orgLoginRank: (type: number): SentRankRow[] =>
      grouped(visits, ({ member }) => member.organization?.name ?? '')
        .map(([orgName, own]) => ({ orgName, own, people: peopleOf(own) }))
        .sort((one, other) => (type ? other.people - one.people : 0))
        .map(({ orgName, own, people }) => ({
          orgName,
          ...(type ? { totalMemberNum: people } : { totalVisitors: own.length }),
        })),

    preLoginRank: (): SentRankRow[] =>
      grouped(visits, ({ member }) => member.id).map(([, own]) => ({
        memberName: own[0]!.member.fullName,
        totalVisitors: own.length,
      })),
  }
}
