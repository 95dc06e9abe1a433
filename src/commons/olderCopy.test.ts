import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { arrivals } from './arrivals'
import { useLoaded } from './lists/useLoaded'
import { usePagedList } from './lists/usePagedList'
import { sendOnce } from './sendOnce'

beforeAll(() => void vi.useFakeTimers())
afterAll(() => void vi.useRealTimers())

const post = (): Promise<unknown> =>
  sendOnce({ place: 'post', send: () => Promise.resolve('id'), findAlike: () => Promise.resolve([]) })
const readList = (): unknown => usePagedList(() => Promise.resolve({ items: [] })).reload()
const readRecord = (): unknown =>
  useLoaded(
    () => 'id',
    () => Promise.resolve('record'),
  )

it.each([
  { what: 'a list is read right after a change', then: [readList], asksAgain: 1 },
  { what: 'a record is read right after a change', then: [readRecord], asksAgain: 1 },
  { what: 'another change follows', then: [readRecord, post, readList, post], asksAgain: 1 },
  { what: 'nothing is read', then: [post], asksAgain: 0 },
  { what: 'it is read later', pause: 5000, then: [readList], asksAgain: 0 },
])('where $what, screens ask again $asksAgain times', async ({ pause = 500, then, asksAgain }) => {
  const before = arrivals.value
  await post()
  for (const act of then) {
    await vi.advanceTimersByTimeAsync(pause)
    void act()
  }
  // The copy may not know of it yet.
  await vi.advanceTimersByTimeAsync(900)
  expect(arrivals.value).toBe(before)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(arrivals.value - before).toBe(asksAgain)
})
