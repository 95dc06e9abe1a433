import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { useAnswerClock, type AnswerClock } from './useAnswerClock'

let scope: EffectScope
let clock: AnswerClock
const timeUp = vi.fn()
const missed = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  scope = effectScope()
  clock = scope.run(() => useAnswerClock(10, { timeUp, missed }))!
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

/** Browsers slow the timers of a hidden page down, or stop them: only the clock goes on. */
function putAside(seconds: number): void {
  document.dispatchEvent(new Event('pause'))
  vi.setSystemTime(Date.now() + seconds * 1000)
  document.dispatchEvent(new Event('resume'))
}

it('time is up a moment after the learner has seen the 0, and not for a question that was answered', () => {
  vi.advanceTimersByTime(10_399)
  expect(clock.secondsLeft.value).toBe(0)
  expect(timeUp).not.toHaveBeenCalled()
  clock.stop()
  vi.advanceTimersByTime(1000)
  expect(timeUp).not.toHaveBeenCalled()

  clock.reset()
  vi.advanceTimersByTime(10_400)
  expect(timeUp).toHaveBeenCalledOnce()
})

it('a tick that comes late takes no time from anybody, and gives none', () => {
  vi.setSystemTime(Date.now() + 3700)
  vi.advanceTimersByTime(1000)
  expect(clock.secondsLeft.value).toBe(6)
  vi.advanceTimersByTime(300)
  expect(clock.secondsLeft.value).toBe(5)
})

it.each([
  { left: 10, away: 25.9, lost: 2 },
  { left: 4, away: 25, lost: 1 },
  { left: 4, away: 5, lost: 0 },
  { left: 9, away: 9, lost: 0 },
  { left: 1, away: 20, lost: 1 },
])('with $left seconds left, $away away cost $lost questions', ({ left, away, lost }) => {
  vi.advanceTimersByTime((10 - left) * 1000)
  putAside(away)
  if (lost) {
    expect(missed).toHaveBeenCalledExactlyOnceWith(lost)
    vi.advanceTimersByTime(20_000)
    expect(timeUp).not.toHaveBeenCalled()
  } else {
    expect(missed).not.toHaveBeenCalled()
    expect(clock.secondsLeft.value).toBe(left)
    vi.advanceTimersByTime(1000)
    expect(clock.secondsLeft.value).toBe(left - 1)
  }
})

it('a question that comes while the app is put aside loses nothing of what went before', () => {
  document.dispatchEvent(new Event('pause'))
  vi.setSystemTime(Date.now() + 15_000)
  clock.reset()
  vi.advanceTimersByTime(5000)
  document.dispatchEvent(new Event('resume'))
  expect(missed).not.toHaveBeenCalled()
  expect(clock.secondsLeft.value).toBe(10)
})
