import { expect, it, vi } from 'vitest'
import { exchangeAvailable, getIntegralExchangeList, type FlowEntry } from '@/api/points/flow'
import { exchangeAttempt } from './exchangeAttempt'

vi.mock('@/api/points/flow')

it.each([
  { is: 'found', where: 'credits have decimals', left: 1.3, entry: { id: 'new', score: 10.13 } },
  {
    is: 'found',
    where: 'the platform books the points unrounded',
    left: 1.3,
    entry: { id: 'new', score: 10.125 },
  },
  { is: 'not found', where: 'no credit has gone', left: 2.3, entry: { id: 'new', score: 10.13 } },
  { is: 'not found', where: 'these points were there before', left: 1.3, entry: { id: 'old', score: 10.13 } },
])('an exchange is $is where $where', async ({ is, left, entry }) => {
  vi.mocked(exchangeAvailable).mockResolvedValue(left)
  vi.mocked(getIntegralExchangeList).mockResolvedValue({ items: [entry as FlowEntry] })
  const exchange = { type: 0, num: 1, points: 10.13 } as const
  const found = await exchangeAttempt(exchange).hasArrived!({ ...exchange, available: 2.3, entries: ['old'] })
  expect(!!found).toBe(is === 'found')
})
