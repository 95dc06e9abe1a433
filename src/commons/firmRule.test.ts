import { expect, it } from 'vitest'
import type { Member } from '@/api/settings'
import { useDemoBackend } from '../../tests/demoBackend'
import { firmRule, readRule } from './firmRule'
import { setGlobal } from './root'

const { backend, signInColleague } = useDemoBackend()
const asked = (): number =>
  backend()
    .controls.received()
    .filter(({ url }) => url.includes('rule-config')).length

it('a rule is asked once a visit, and anew after a sign-in or at another firm', async () => {
  const { rules } = backend().demo
  signInColleague()
  rules.set('SHARE_CONFIG', { switchOpen: 1 })
  expect(await Promise.all([firmRule('SHARE_CONFIG'), firmRule('SHARE_CONFIG')])).toEqual([
    { switchOpen: 1 },
    { switchOpen: 1 },
  ])
  expect(asked()).toBe(1)

  rules.set('SHARE_CONFIG', { switchOpen: 0 })
  expect(await firmRule('SHARE_CONFIG')).toEqual({ switchOpen: 1 })
  expect(await firmRule('SHARE_CONFIG', { organizationId: 'other' })).toEqual({ switchOpen: 0 })
  signInColleague()
  expect(await firmRule('SHARE_CONFIG')).toEqual({ switchOpen: 0 })
})

it('a rule that cannot be read counts as unset until it can', async () => {
  backend().controls.trouble({ path: 'rule-config', status: 500, times: 2 })
  expect(await firmRule('PAGE_CHANGE_GREYED')).toBe('0')
  await expect(readRule('PAGE_CHANGE_GREYED')).rejects.toThrow()
  backend().demo.rules.set('PAGE_CHANGE_GREYED', '1')
  expect(await firmRule('PAGE_CHANGE_GREYED')).toBe('1')
})

it('a rule that was emptied counts as unset', async () => {
  signInColleague()
  backend().demo.rules.set('SHARE_CONFIG', 'null')
  expect(await firmRule('SHARE_CONFIG')).toEqual({})
})

it.each([
  { key: 'RESOURCE_STUDY_CONFIG', value: { platform: '1' }, reads: { platform: '1' } },
  { key: 'GAME_SWITCH', value: 1, reads: '1' },
  { key: 'GAME_SWITCH', value: 0, reads: '0' },
  { key: 'GAME_SWITCH', value: '', reads: '1' },
] as const)('the rule $key, sent as $value, reads $reads', async ({ key, value, reads }) => {
  backend().controls.trouble({ path: key, body: JSON.stringify({ value }) })
  expect(await firmRule(key)).toEqual(reads)
})

it('what is asked for one learner leaves no copy once another has signed in', async () => {
  const signIn = (): void =>
    setGlobal({ currentUser: { ...signInColleague(), organization: { id: '1', name: '' } } as Member })
  signIn()
  let release = (): void => undefined
  backend().controls.trouble({ path: 'PREVENT', until: new Promise((resolve) => (release = resolve)) })
  const late = readRule('PREVENT_SCREENSHOT_CONFIG')
  await expect.poll(asked).toBe(1)
  signIn()
  release()
  await late
  expect(localStorage.COURSE_WATERMAKING).toBeUndefined()
})
