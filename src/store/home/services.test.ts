import { beforeEach, expect, it, vi } from 'vitest'
import { isMasked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { root } from '@/commons/root'
import { readJson } from '@/commons/storage'
import { feedBackResult } from '@/api/home'
import type { SettingsRecord } from '@/api/settings'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useLoginStore } from '../account/login'
import { useSysStore } from '../system/sys'
import { getFirstPwdUpdate, setFirst } from './services'
import { showCreateGensee } from './showCreateGensee'

vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(false)) }))
vi.mock('@/commons/navigation/untilCalm', () => ({ untilCalm: () => Promise.resolve() }))

const { backend } = useDemoBackend()
let testNumber = 0

beforeEach(async () => {
  vi.mocked(showMessageBox).mockClear()
  const { company, sessions } = backend().demo
  const member = company.findMember(`newcomer+${(testNumber += 1)}`)!
  useLoginStore().$patch({ isLogin: true, authorization: `Bearer__${sessions.open(member)}` })
  await useLoginStore().refreshSettings()
})

it('the profile check ends when the backend knows of it, and not before', async () => {
  const { id } = root.global.currentUser!
  backend().controls.trouble({ path: 'init-setting', status: 500, times: 1 })
  await expect(setFirst(id)).rejects.toThrow()
  expect(isMasked.value).toBe(false)
  expect(root.global.currentUser?.initSetting).toBe(0)

  await setFirst(id)
  await expect.poll(() => root.global.currentUser?.initSetting, { timeout: 3000 }).toBe(1)
  expect(readJson<SettingsRecord>('localStorage_cache_user_data')?.currentUser?.initSetting).toBe(1)
  expect(showMessageBox).toHaveBeenCalledOnce()
})

it.each([
  { rule: 1, initSetting: undefined, isAsked: true },
  { rule: 1, initSetting: 1, isAsked: false },
  { rule: 0, initSetting: 0, isAsked: false },
] as const)('with the rule $rule and the first sign-in at $initSetting: $isAsked', async (example) => {
  backend().demo.rules.set('PSW_FORCE_UPDATE', { PSW_FORCE_UPDATE: example.rule })
  await getFirstPwdUpdate({ oId: 'firm', initSetting: example.initSetting })
  await new Promise((resolve) => setTimeout(resolve))
  expect(vi.mocked(showMessageBox).mock.calls).toHaveLength(example.isAsked ? 1 : 0)
})

it.each([
  { who: 'teacher', why: 'by a grant', allLecturer: false, may: true },
  { who: 'lecturer+live', why: 'as a lecturer', allLecturer: true, may: true },
  { who: 'lecturer+live', why: 'as a lecturer without the rule', allLecturer: false, may: false },
])('$who may create live broadcasts $why: $may', async ({ who, allLecturer, may }) => {
  const { company, sessions, rules } = backend().demo
  rules.set('LIVE_BROADCASE', { open: true, allLecturer })
  useLoginStore().authorization = `Bearer__${sessions.open(company.findMember(who)!)}`
  await showCreateGensee()
  expect(useSysStore().isShowCreateGensee).toBe(may)
})

it('feedback travels with its pictures; a failure reaches the page, which keeps the text', async () => {
  const feedback = { content: '字体可以再大一点', attachmentIds: ['a.jpg', 'b.jpg'] }
  backend().controls.trouble({ path: 'system/feedback', status: 500, times: 1 })
  await expect(feedBackResult(feedback)).rejects.toThrow()

  await feedBackResult(feedback)
  expect(backend().controls.received().at(-1)?.body).toEqual({
    content: '字体可以再大一点',
    attachmentIds: '["a.jpg","b.jpg"]',
  })
})
