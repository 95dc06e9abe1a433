import type { Page } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

/** What learners have got and spent points for, and what they can turn into points. */

const own = 'api/v1/profile'

const paths = {
  personListFlow: 'api/v1/system/integral-detail/person-list',
  exchangeRule: `${own}/exchangeRule`,
  exchangeAvailable: `${own}/exchangeAvailable`,
  integralExchange: `${own}/integralExchange`,
}

export type FlowEntry = {
  id: string
  createTime: number | string
  /** What the points were given or taken for. */
  ruleName: string
  /** What was spent is negative. */
  score: number
  /** Where it comes from. */
  typeStr?: string
  /** What the learner had after it. */
  availableScore: number
}

/** The newest first. */
export function getIntegralExchangeList(page: number, pageSize: number): Promise<Page<FlowEntry>> {
  // The platform gives entries no id. No two of one moment and cause leave equally many points.
  return request.page(paths.personListFlow, { page, pageSize }, (entry: Omit<FlowEntry, 'id'>) => ({
    ...entry,
    id: [entry.createTime, entry.ruleName, entry.availableScore].join(' '),
  }))
}

/** 0 credits, 1 class hours: what can be turned into points. */
export type ExchangeKind = 0 | 1

export type ExchangeRule = {
  /** 0: not offered. 1: open. */
  status: number
  /** Points for one credit or class hour. */
  integral: number
}

/** One for each kind, at its place. */
export async function exchangeRule(type: ExchangeKind): Promise<ExchangeRule[]> {
  const options = { telling: ['items'] }
  const rules = await request.get<(ExchangeRule | null)[]>(paths.exchangeRule, { type }, options)
  return (rules ?? []).map((rule) => rule ?? { status: 0, integral: 0 })
}

/** How many credits or class hours the learner may exchange now. */
export async function exchangeAvailable(type: ExchangeKind): Promise<number> {
  return (await request.get<{ result?: number }>(paths.exchangeAvailable, { type }))?.result ?? 0
}

export function toChange(exchange: { type: ExchangeKind; num: number }): Promise<unknown> {
  return request.post(paths.integralExchange, exchange)
}
