/*
 * Checks that clocks share one timer and keep their own count.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { NSTimer } from './time'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it('runs one clock in the whole app, and goes on where it was stopped', () => {
  const [first, second] = [vi.fn(), vi.fn()]
  NSTimer(first).start()
  // Making the second clock already stops the first, before its first tick.
  const clock = NSTimer(second, { minute: 59, second: 59 })
  clock.start()
  vi.advanceTimersByTime(1000)
  // `Reset` only stops: the count goes on from 1:00:00 to 1:00:01, not from 59:59 again.
  clock.Reset()
  vi.advanceTimersByTime(5000)
  clock.start()
  vi.advanceTimersByTime(1000)

  expect(first).not.toHaveBeenCalled()
  expect(second.mock.calls).toEqual([
    ['01<small>:</small>00<small>:</small>00', { hour: 1, minute: 0, second: 0 }],
    ['01<small>:</small>00<small>:</small>01', { hour: 1, minute: 0, second: 1 }],
  ])
})
