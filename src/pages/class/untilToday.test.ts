import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { untilToday } from './untilToday'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 0, 31, 12) })
})
afterEach(() => {
  vi.useRealTimers()
})

/** Two sessions a page, one a day. */
const pageSize = 2

it.each([
  { first: 31, count: 20, asks: [1] },
  // Today stands on page 6: whoever waits for it waits three times, not six.
  { first: 20, count: 40, asks: [1, 2, 3, 4, 5, 6, 7] },
  { first: 1, count: 5, asks: [1, 2, 3] },
  { first: 1, count: 0, asks: [1] },
])('of $count sessions since January $first, the pages $asks are read', async ({ first, count, asks }) => {
  const fetchPage = vi.fn(async (page: number) => ({
    items: Array.from({ length: count }, (_, at) => ({
      startTime: new Date(2026, 0, first + at).getTime(),
    })).slice((page - 1) * pageSize, page * pageSize),
    recordCount: count,
  }))
  const { items } = await untilToday(fetchPage)
  expect(fetchPage.mock.calls.map(([page]) => page)).toEqual(asks)
  expect(items).toHaveLength(Math.min(count, asks.length * pageSize))
})
