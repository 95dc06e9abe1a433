import type { ExchangeKind } from '@/api/points/flow'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { dayOf } from '../../time.ts'
import { createDeeds, isDone } from '../record/deeds.ts'

/** Credits and class hours: what is finished brings those that its page tells, and they can be turned into points. */
export type Earnings = {
  /** What was earned in these days, without what was exchanged in them. */
  of: (member: DemoMember, kind: ExchangeKind, from?: string, to?: string) => number
  exchange: (member: DemoMember, kind: ExchangeKind, count: number) => void
}

type Worth = { credit?: number; courseHour?: number }

/** What brings some. Exams and classes tell them in hundredths. */
const parts = { course: 1, live: 1, exam: 100, class: 100 } as const
const kinds = Object.keys(parts) as (keyof typeof parts)[]

export function createEarnings({ of }: Demo): Earnings {
  const deeds = of(createDeeds)
  const exchangesOf = perMember((): { kind: ExchangeKind; count: number; day: string }[] => [])

  const earnings: Earnings = {
    of: (member, kind, from = '', to = '9') => {
      const isWithin = (day: string): boolean => day >= from && day <= to
      const earned = kinds.flatMap((source) =>
        deeds
          .listOf(member, source)
          .filter((deed) => isDone(deed) && isWithin(dayOf(deed.finishedAt ?? 0)))
          .map(({ thing }: { thing: Worth }) => (kind === 0 ? thing.credit : thing.courseHour) ?? 0)
          .map((worth) => worth / parts[source]),
      )
      const spent = exchangesOf(member).filter((exchange) => exchange.kind === kind && isWithin(exchange.day))
      return sum(earned) - sum(spent.map(({ count }) => count))
    },
    exchange: (member, kind, count) => {
      if (!(count > 0) || count > earnings.of(member, kind)) refuse(3)
      exchangesOf(member).push({ kind, count, day: dayOf(Date.now()) })
    },
  }
  return earnings
}

const sum = (values: number[]): number => values.reduce((total, value) => total + value, 0)
