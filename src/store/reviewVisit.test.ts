import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fetchAppConfig, type AppConfig } from '@/api/appConfig'
import { openPath } from '@/commons/navigation/screens'
import { hasShell } from '@/commons/plugin'
import { readJson } from '@/commons/storage'
import { startApp } from '../../tests/demoBackend'
import { iosCheck, iosCheckOff } from './reviewVisit'
import { useLoginStore } from './account/login'

vi.mock('@/commons/env', async (original) => ({ ...(await original<object>()), isIOS: true }))
vi.mock('@/api/appConfig')
vi.mock('@/commons/plugin', async (original) => ({ ...(await original<object>()), hasShell: vi.fn() }))
vi.mock('@/commons/navigation/screens', async (original) => ({
  ...(await original<object>()),
  openPath: vi.fn(),
}))

// The app's own version is 2.2.5. A password that the file may still hold is nobody's business.
const underReview = {
  iosversion: '2.2.4',
  guestFlag: 'true',
  guestInfo: { account: 'guest', company: 'Orvane', password: 'open-to-all' },
} as unknown as AppConfig

const cachedLogin = () => readJson('cache_login_key')

beforeEach(() => {
  localStorage.clear()
  vi.mocked(hasShell).mockReturnValue(true)
  startApp()
})
afterEach(() => vi.clearAllMocks())

it.each([
  { config: {}, leads: true },
  { config: { iosversion: '2.2.10' }, leads: false },
  { config: { iosversion: '2.2.5' }, leads: false },
  { config: { iosversion: '' }, leads: false },
  { config: { guestFlag: 'false' }, leads: false },
  { config: { guestInfo: undefined }, leads: false },
])('with $config the guide leads to the login page of the guest: $leads', async ({ config, leads }) => {
  vi.mocked(fetchAppConfig).mockResolvedValue({ ...underReview, ...config })
  expect(await iosCheck()).toBe(leads)
  expect(vi.mocked(openPath).mock.calls).toEqual(leads ? [['/login', { replace: true }]] : [])
  if (leads) expect(cachedLogin()).toMatchObject({ _uname: 'guest', _companyname: 'Orvane', _upwd: '' })
  else expect(cachedLogin()).toBeNull()
  expect(JSON.stringify(localStorage)).not.toContain('open-to-all')
})

it('in the browser of an iPhone, nobody is taken for a reviewer', async () => {
  vi.mocked(hasShell).mockReturnValue(false)
  vi.mocked(fetchAppConfig).mockResolvedValue(underReview)
  expect(await iosCheck()).toBe(false)
})

it.each([
  { account: 'guest', config: { iosversion: '2.2.5' }, signsOut: true },
  { account: 'guest', config: { guestFlag: 'false' }, signsOut: true },
  { account: 'guest', config: {}, signsOut: false },
  { account: 'learner', config: { iosversion: '2.2.5' }, signsOut: false },
])('$account is signed out when $config is published: $signsOut', async ({ account, config, signsOut }) => {
  const logout = vi.spyOn(useLoginStore(), 'logout').mockResolvedValue()
  localStorage.setItem('cache_login_key', JSON.stringify({ _uname: account, _companyname: 'Orvane' }))
  vi.mocked(fetchAppConfig).mockResolvedValue({ ...underReview, ...config })
  await iosCheckOff()
  expect(logout).toHaveBeenCalledTimes(signsOut ? 1 : 0)
})
