/*
 * Checks the one countdown of the app on a faked clock, which moves `Date.now()` along with the
 * timers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { removeCountDown, startCountDown } from './countDown'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  // A countdown left running would make the next test's start do nothing.
  removeCountDown()
  vi.useRealTimers()
})

const tell = (event: string) => document.dispatchEvent(new Event(event))

it('counts to 0, then makes room for the next', () => {
  const [tick, other] = [vi.fn(), vi.fn()]
  startCountDown(3, tick)
  startCountDown(60, other)
  vi.advanceTimersByTime(60_000)
  // 3 and 2 come at once, for the start already counts one step on; 1 and 0 follow a second apart.
  expect(tick.mock.calls.flat()).toEqual([3, 2, 1, 0])
  expect(other).not.toHaveBeenCalled()

  startCountDown(60, other)
  expect(other).toHaveBeenCalled()
})

it('counts the time that the app spent in the background', () => {
  const tick = vi.fn()
  startCountDown(51, tick)
  tick.mockClear()
  tell('pause')
  startCountDown(60, vi.fn())
  vi.advanceTimersByTime(30_000)
  tell('resume')
  tell('visibilitychange')
  vi.advanceTimersByTime(1000)
  // 50 were left at the pause: 30 seconds away leave 20, and resuming steps to 19. The second
  // wake-up event changes nothing.
  expect(tick.mock.calls.flat()).toEqual([19, 18])

  tell('pause')
  vi.advanceTimersByTime(30_000)
  tell('resume')
  // 18 less 30 is -12, and the step on resuming makes it -13, which ends the countdown.
  expect(tick).toHaveBeenLastCalledWith(-13)
  vi.advanceTimersByTime(5000)
  expect(tick).toHaveBeenCalledTimes(3)
})
