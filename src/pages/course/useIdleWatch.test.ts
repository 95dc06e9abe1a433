/*
 * Runs the idle watch on a fake clock, to see when a silent learner is asked for. Each case puts a
 * rule into the study store, starts the watch for a section type, then advances the clock to the
 * limit and one second past it. The later cases touch, rest, stop and start again, to tell the
 * silence that counts on from the one that begins anew.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { SectionType } from '@/api/course'
import type { AntiIdleRule } from '@/api/ruleTable'
import { useStudyStore } from '@/store/course/study'
import { useIdleWatch, type IdleWatch } from './useIdleWatch'

const minute = 60_000
const whenIdle = vi.fn()

/**
 * The watch adds its document listeners on mounting, so it needs a real component. `setup` runs
 * within `mount`, which is why `watch` is set by the time it is returned.
 */
function watchUnder(rule: AntiIdleRule): IdleWatch {
  useStudyStore().AUTI_CONFIG(rule)
  let watch!: IdleWatch
  mount({
    setup: () => {
      watch = useIdleWatch(whenIdle)
      return () => null
    },
  })
  return watch
}

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  whenIdle.mockClear()
  // Vitest runs a function returned from `beforeEach` as the clean-up after each test.
  return () => vi.useRealTimers()
})

it.each<{ rule: AntiIdleRule; sectionType: SectionType; idleAfter: number }>([
  { rule: { appEnableAuti: '1', appPauseTime: '5' }, sectionType: 6, idleAfter: 5 },
  { rule: { appEnableAuti: '1', appPauseTime: '5', appAudio: '0' }, sectionType: 5, idleAfter: Infinity },
  { rule: { appEnableAuti: 1, appPauseTime: 5, appAudio: 1 }, sectionType: 5, idleAfter: 5 },
  { rule: { appEnableAuti: '1', appPauseTime: '5' }, sectionType: 16, idleAfter: Infinity },
  { rule: { appEnableAuti: '0', appPauseTime: '5' }, sectionType: 6, idleAfter: Infinity },
  { rule: { appEnableAuti: '1' }, sectionType: 6, idleAfter: Infinity },
  { rule: { appEnableAuti: '1', appPauseTime: '0' }, sectionType: 6, idleAfter: Infinity },
  { rule: {}, sectionType: 6, idleAfter: Infinity },
])('with $rule, type $sectionType is idle after $idleAfter minutes', ({ rule, sectionType, idleAfter }) => {
  watchUnder(rule).start(sectionType)
  // The timer is due one millisecond past the limit: after 300,000 ms the silence is still
  // allowed, after 300,001 it is not.
  vi.advanceTimersByTime(5 * minute)
  expect(whenIdle).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  expect(whenIdle).toHaveBeenCalledTimes(idleAfter === 5 ? 1 : 0)
})

it('a tap puts the question off, an unanswered one is not repeated, and playing on begins anew', () => {
  const watch = watchUnder({ appEnableAuti: '1', appPauseTime: '5' })
  watch.start(6)
  vi.advanceTimersByTime(4 * minute)
  document.body.click()
  vi.advanceTimersByTime(4 * minute)
  // Players keep some taps for themselves: no click follows.
  document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  // The touches came at minutes 4 and 8, so this ends at minute 13, exactly on the limit. Timers
  // that were due earlier found a younger touch and waited on.
  vi.advanceTimersByTime(5 * minute)
  expect(whenIdle).not.toHaveBeenCalled()
  vi.advanceTimersByTime(60 * minute)
  expect(whenIdle).toHaveBeenCalledOnce()
  watch.start(6)
  vi.advanceTimersByTime(6 * minute)
  expect(whenIdle).toHaveBeenCalledTimes(2)
})

it.each<{ next: SectionType; isAsked: boolean; idleAfter: number }>([
  { next: 6, isAsked: false, idleAfter: 2 },
  { next: 6, isAsked: true, idleAfter: 5 },
  { next: 5, isAsked: false, idleAfter: Infinity },
])(
  'after three silent minutes, a section of type $next (asked for: $isAsked) is idle after $idleAfter more',
  ({ next, isAsked, idleAfter }) => {
    const watch = watchUnder({ appEnableAuti: '1', appPauseTime: '5' })
    watch.start(6)
    vi.advanceTimersByTime(3 * minute)
    // `rest` drops the timer but keeps the last touch: 3 of 5 minutes are used up, and 2 are left.
    // Only `stop` makes the next `start` count from zero.
    watch.rest()
    if (isAsked) watch.stop()
    watch.start(next)
    // The clock can't advance by Infinity, so an hour stands for it.
    vi.advanceTimersByTime(Math.min(idleAfter, 60) * minute)
    expect(whenIdle).not.toHaveBeenCalled()
    vi.advanceTimersByTime(1000)
    expect(whenIdle).toHaveBeenCalledTimes(idleAfter === Infinity ? 0 : 1)
  },
)
