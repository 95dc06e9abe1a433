import { beforeEach, expect, it, vi } from 'vitest'
import { fetchAppConfig, type AppConfig } from '@/api/appConfig'
import { checkOnlineUpdate, compareVersions } from './appUpdate'
import { showMessageBox } from '@/commons/messageBox'
import { currentRoute, nextScreen } from '@/commons/navigation/history'
import { hasShell, startPlugin } from '@/commons/plugin'

vi.mock('@/commons/env', async (original) => ({ ...(await original<object>()), isAndroid: true }))
vi.mock('@/api/appConfig')
vi.mock('@/commons/messageBox')
vi.mock('@/commons/navigation/history')
vi.mock('@/commons/plugin')
const standOn = (name: string): unknown =>
  vi.mocked(currentRoute).mockReturnValue({ matched: [{ name }] } as ReturnType<typeof currentRoute>)
beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(hasShell).mockReturnValue(true)
  standOn('home')
})

it.each([
  { published: '2.3.0', installed: '2.2.10', order: 'newer' },
  { published: '2.2.10', installed: '2.3.0', order: 'older' },
  { published: '2.2.5', installed: '2.2.5', order: 'same' },
  { published: '2.3', installed: '2.3.0', order: 'same' },
  { published: '2.3.1', installed: '2.3', order: 'newer' },
])('$published is $order beside $installed', ({ published, installed, order }) => {
  expect(Math.sign(compareVersions(published, installed))).toBe({ newer: 1, same: 0, older: -1 }[order])
})

const config: AppConfig = {
  iosversion: '9.9',
  iosaddrs: 'https://store.example',
  androidversion: '2.2.6',
  androidaddrs: 'https://learn.example/app.apk',
}

it.each([
  { published: {}, boxes: ['发现新版本2.2.6，是否前去更新？'], cancel: true },
  { published: { forceFlag: 'true' }, boxes: ['发现新版本2.2.6，是否前去更新？'], cancel: false },
  { published: { content: 'Notes' }, boxes: ['Notes', '发现新版本2.2.6，是否前去更新？'], cancel: true },
  { published: { androidversion: '2.2.5' }, boxes: [] },
  { published: { androidversion: '300' }, boxes: [] },
  { published: { androidaddrs: 'ftp://learn.example/app.apk' }, boxes: [] },
])('an Android phone with 2.2.5 is asked $boxes about $published', async ({ published, boxes, cancel }) => {
  vi.mocked(fetchAppConfig).mockResolvedValue({ ...config, ...published })
  vi.mocked(showMessageBox).mockResolvedValue(true)
  await checkOnlineUpdate()
  expect(vi.mocked(showMessageBox).mock.calls).toEqual(
    boxes.map((message) => [{ title: '更新提示', message, cancel, mustRead: true }]),
  )
  expect(startPlugin).toHaveBeenCalledTimes(boxes.length ? 1 : 0)
})

it('the question waits until the learner has come back to the home page', async () => {
  vi.mocked(fetchAppConfig).mockResolvedValue(config)
  standOn('study-course-detail')
  let goOn = (): void => undefined
  vi.mocked(nextScreen).mockReturnValue(new Promise((resolve) => (goOn = resolve)))
  const checks = [checkOnlineUpdate(), checkOnlineUpdate()]
  await vi.waitFor(() => expect(nextScreen).toHaveBeenCalled())
  expect(showMessageBox).not.toHaveBeenCalled()
  standOn('home')
  goOn()
  await Promise.all(checks)
  expect(showMessageBox).toHaveBeenCalledOnce()
})

it('without a native shell, nobody is asked to update', async () => {
  vi.mocked(hasShell).mockReturnValue(false)
  vi.mocked(fetchAppConfig).mockResolvedValue(config)
  await checkOnlineUpdate()
  expect(showMessageBox).not.toHaveBeenCalled()
})
