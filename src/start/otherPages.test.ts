import { beforeAll, expect, it, vi } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import type { Member, SettingsRecord } from '@/api/settings'
import { setGlobal } from '@/commons/root'
import { rememberSettings } from '@/commons/session/currentUser'
import { keepSession } from '@/commons/session/sessionToken'
import { useLoginStore } from '@/store/account/login'
import { followOtherPages } from './otherPages'

beforeAll(() => {
  setActivePinia(createPinia())
  followOtherPages()
})

const settingsOf = (id?: string) => ({ currentUser: id && ({ id } as Member) }) as SettingsRecord

it.each([
  { own: 'lin', what: 'somebody else has signed in', remembered: settingsOf('zhou'), givesWay: 1 },
  { own: 'lin', what: 'the learner has signed out', remembered: null, givesWay: 1 },
  { own: 'lin', what: 'the learner has signed in anew', remembered: settingsOf('lin'), givesWay: 0 },
  { own: 'lin', what: 'the session has lapsed', remembered: settingsOf(), givesWay: 0 },
  {
    what: 'somebody is signing in',
    remembered: { ...settingsOf('lin'), isFormer: true as const },
    givesWay: 0,
  },
  { what: 'somebody has signed in', remembered: settingsOf('lin'), givesWay: 1 },
])('of $own: $what on another page', ({ own, remembered, givesWay }) => {
  const giveWay = vi.spyOn(useLoginStore(), 'giveWay').mockReset()
  if (!own) keepSession('Bearer__new', 60)
  setGlobal(settingsOf(own))
  rememberSettings(remembered)
  window.dispatchEvent(new StorageEvent('storage', { key: 'localStorage_cache_user_data' }))
  expect(giveWay).toHaveBeenCalledTimes(givesWay)
})
