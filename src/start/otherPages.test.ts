import { beforeAll, expect, it, vi } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import type { Member, SettingsRecord } from '@/api/settings'
import { rememberSettings, setGlobal } from '@/commons/root'
import { useLoginStore } from '@/store/account/login'
import { followOtherPages } from './otherPages'

beforeAll(() => {
  setActivePinia(createPinia())
  followOtherPages()
})

const settingsOf = (id?: string) => ({ currentUser: id && ({ id } as Member) }) as SettingsRecord

it.each([
  { what: 'somebody else has signed in', remembered: settingsOf('zhou'), givesWay: 1 },
  { what: 'the learner has signed out', remembered: null, givesWay: 1 },
  { what: 'the learner has signed in anew', remembered: settingsOf('lin'), givesWay: 0 },
  { what: 'the session has lapsed', remembered: settingsOf(), givesWay: 0 },
])('$what on another page', ({ remembered, givesWay }) => {
  const giveWay = vi.spyOn(useLoginStore(), 'giveWay').mockReset()
  setGlobal(settingsOf('lin'))
  rememberSettings(remembered)
  window.dispatchEvent(new StorageEvent('storage', { key: 'localStorage_cache_user_data' }))
  expect(giveWay).toHaveBeenCalledTimes(givesWay)
})
