import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useHomeStore } from './home/home'
import type { Listener, PhoneShell } from '@/commons/plugin/shell'
import { jPushInitial } from './pushManager'
import { onTagsWithAlias } from './pushReceiver'

const push = {
  setDebugMode: vi.fn(),
  setStatisticsOpen: vi.fn(),
  getRegistrationID: vi.fn((done: Listener) => done('')),
  setTagsWithAlias: vi.fn(),
}

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  window.phoneShell = { push } as unknown as PhoneShell
})
afterEach(() => {
  delete window.phoneShell
  vi.useRealTimers()
})

it('asks six times for a registration, and takes up the same notification once', async () => {
  jPushInitial()
  vi.advanceTimersByTime(60_000)
  expect(push.getRegistrationID).toHaveBeenCalledTimes(6)

  const takeUp = vi.spyOn(useHomeStore(), 'PUSH_CACAHE_MSG')
  const first = { id: 1, aps: { alert: 'To do' } }
  const nextDay = { ...first, id: 2 }
  for (const sent of [first, first, nextDay]) {
    document.dispatchEvent(Object.assign(new Event('jpush.openNotification'), sent))
    await vi.runAllTimersAsync()
  }
  expect(takeUp.mock.calls).toEqual([[first], [nextDay]])
})

it('files a learner under ids that the push service accepts', () => {
  onTagsWithAlias('root-1-a', 'user-2-b')
  expect(push.setTagsWithAlias.mock.calls[0]?.[0]).toEqual({ tags: ['root_1_a'], alias: 'user_2_b' })
})
