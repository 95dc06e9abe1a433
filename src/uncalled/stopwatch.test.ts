/*
 * Runs the stopwatch up and down on fake timers, which also move `Date.now()`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Stopwatch } from './stopwatch'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('counts while it runs, from one start to the next pause', () => {
  const watch = new Stopwatch()
  expect(watch.pause()).toBe(0)
  watch.start()
  vi.advanceTimersByTime(1000)
  // A second start while it runs must not move the beginning: 1000 and 500 make 1500.
  watch.start()
  vi.advanceTimersByTime(500)
  expect(watch.pause()).toBe(1500)
  // Paused time doesn't count, so 1500 and 1000 make 2500.
  vi.advanceTimersByTime(10_000)
  watch.start()
  vi.advanceTimersByTime(1000)
  expect(watch.getRest()).toBe(2500)
  expect([watch.reset(), watch.getRest()]).toEqual([0, 0])
})

it('counts down to 0 and no further', () => {
  const watch = new Stopwatch(3000, true)
  watch.start()
  vi.advanceTimersByTime(2000)
  expect(watch.getRest()).toBe(1000)
  // 4000 ms have passed of 3000; the rest stays at 0.
  vi.advanceTimersByTime(2000)
  expect(watch.getRest()).toBe(0)
})
