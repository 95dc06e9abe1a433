import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { request } from '@/commons/request'
import { useDemoBackend } from '../../../tests/demoBackend'
import { untilToday } from './untilToday'

const { backend } = useDemoBackend()
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 0, 31, 12), toFake: ['Date'] })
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

it('a past class ends though the platform gives its last page again, which isn’t full', async () => {
  const path = 'setting/config'
  const days = (...of: number[]): string =>
    JSON.stringify(of.map((day) => ({ id: day, startTime: new Date(2026, 0, day).getTime() })))
  backend().controls.trouble({ path: `${path}?page=1&`, body: days(1, 2) })
  backend().controls.trouble({ path, body: days(3) })
  const fetchPage = vi.fn((page: number) =>
    request.page<{ id: number; startTime: number }>(`api/v1/system/${path}`, { page, pageSize }),
  )
  const { items } = await untilToday(fetchPage)
  expect([...new Set(items.map(({ id }) => id))]).toEqual([1, 2, 3])
  expect(fetchPage.mock.calls.length).toBeLessThan(8)
})
