import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { useHeldSteps } from './useHeldSteps'

let steps = 0
const scope = effectScope()
const more = scope.run(() => useHeldSteps((by) => (steps += by)).on(1))!

beforeEach(() => {
  vi.useFakeTimers()
  steps = 0
})

it('a tap makes one step, and its click none', () => {
  more.pointerdown()
  vi.advanceTimersByTime(80)
  more.pointerup()
  more.click()
  expect(steps).toBe(1)
})

it('a key makes one step', () => {
  more.click()
  expect(steps).toBe(1)
})

it('a held button goes on, and makes no further step when it is let go', () => {
  more.pointerdown()
  vi.advanceTimersByTime(499)
  expect(steps).toBe(0)
  vi.advanceTimersByTime(1001)
  more.pointerup()
  vi.advanceTimersByTime(1000)
  expect(steps).toBe(10)
})

it.each(['pointercancel', 'pointerleave'] as const)('a touch that ends with a %s makes no step', (end) => {
  more.pointerdown()
  more[end]()
  vi.advanceTimersByTime(2000)
  expect(steps).toBe(0)
})

it('a screen that goes takes its timers along', () => {
  more.pointerdown()
  vi.advanceTimersByTime(700)
  scope.stop()
  const before = steps
  vi.advanceTimersByTime(1000)
  expect(steps).toBe(before)
})
