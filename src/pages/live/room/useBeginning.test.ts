/*
 * Plays the wait for a broadcast on fake timers, inside an effect scope that can be stopped like a
 * room.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import type { GenseeInfo } from '@/api/live'
import { useBeginning } from './useBeginning'

it('whoever waits in the room sees a broadcast seconds after it has begun, and then no more is asked', async () => {
  vi.useFakeTimers()
  const live = shallowRef({ status: 1, startTime: Date.now() + 20_000 } as GenseeInfo)
  const reload = vi.fn(async () => void (live.value = { ...live.value, status: 2 }))
  const room = effectScope()
  room.run(() => useBeginning(() => live.value, reload))
  // With 20 s left, the next look is due after 20 s plus roughly 8 s.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(reload).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(12_000)
  expect(reload).toHaveBeenCalledOnce()
  // Status 2 leaves no start to wait for, so no further timer is set.
  await vi.advanceTimersByTimeAsync(600_000)
  expect(reload).toHaveBeenCalledOnce()
  room.stop()
  vi.useRealTimers()
})
