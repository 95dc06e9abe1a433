/*
 * Checks that the platform's time reaches a given moment punctually on a phone that is set wrong,
 * and that the lead outlasts a reload.
 */
import { effectScope } from 'vue'
import { afterEach, expect, it, vi } from 'vitest'
import { setPlatformClock, usePlatformTime } from './platformClock'

afterEach(() => vi.useRealTimers())

it('what begins at nine is there at nine, on a phone that is ten minutes late', async () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 5, 8, 48) })
  // `usePlatformTime` cleans up when its scope ends, so the test gives it one to stop.
  const scope = effectScope()
  const nine = new Date(2026, 0, 5, 9).getTime()
  const now = scope.run(() => usePlatformTime(() => [nine]))!
  setPlatformClock(new Date(2026, 0, 5, 8, 58).getTime())

  await vi.advanceTimersByTimeAsync(119_000)
  expect(now.value).toBeLessThan(nine)
  // Nine is 120,000 ms away on the platform's clock, and the timer fires one millisecond after it.
  await vi.advanceTimersByTimeAsync(1001)
  expect(now.value).toBeGreaterThanOrEqual(nine)
  scope.stop()
})

it('a page that begins anew knows by how much its phone is wrong', async () => {
  setPlatformClock(Date.now() + 600_000)
  // The import below then runs the module anew, and it has to find its lead in session storage.
  vi.resetModules()
  const { platformNow } = await import('./platformClock')
  expect(Math.round((platformNow() - Date.now()) / 60_000)).toBe(10)
})
