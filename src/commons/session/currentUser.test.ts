import { beforeEach, expect, it } from 'vitest'
import type { Member, SettingsRecord } from '@/api/settings'
import { root, setGlobal } from '../root'
import { changeUser, rememberedSettings, rememberSettings } from './currentUser'

const lin = { id: 'lin', fullName: '林晓雯', name: 'linxw' } as Member
const zhao = { id: 'zhao', fullName: '赵一鸣' } as Member

beforeEach(() => {
  const settings = { currentUser: lin, websiteTitle: 'Orvane学堂' } as SettingsRecord
  setGlobal(settings)
  rememberSettings(settings)
})

it('an edit of the user shows at once and at the next start', () => {
  changeUser({ headPortraitPath: 'lin.jpg' })
  const edited = { ...lin, headPortraitPath: 'lin.jpg' }
  expect(root.global.currentUser).toEqual(edited)
  expect(rememberedSettings()).toEqual({ currentUser: edited, websiteTitle: 'Orvane学堂' })
})

it('after a change of the session nobody is known, and the phone remembers the last user', () => {
  changeUser(null)
  changeUser({ initSetting: 1 })
  expect(root.global.currentUser).toBeUndefined()
  // The settings of the next session tell by it that somebody else has come.
  changeUser(zhao)
  expect(root.global.currentUser).toEqual(zhao)
  expect(rememberedSettings()?.currentUser).toEqual(lin)
})
