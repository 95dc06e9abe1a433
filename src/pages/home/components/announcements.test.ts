import { beforeEach, expect, it, vi } from 'vitest'
import { fetchAnnouncements, type Announcement } from '@/api/announcements'
import { closeAnnouncement, dueAnnouncement } from './announcements'

vi.mock('@/api/announcements')

const of = (id: string, type: 1 | 2): Announcement => ({ id, type, title: id, content: '' })
const tells = (...announcements: Announcement[]): void =>
  void vi.mocked(fetchAnnouncements).mockResolvedValue(announcements)
const due = async (): Promise<string | undefined> => (await dueAnnouncement('me'))?.id

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: new Date(2026, 4, 4, 9) })
  vi.mocked(fetchAnnouncements).mockClear()
})

it('tells an announcement once a day, and again while it is left open', async () => {
  tells(of('points', 1))
  expect(await due()).toBe('points')
  expect(await due()).toBe('points')
  expect(closeAnnouncement('me', of('points', 1))).toBeUndefined()
  expect(await due()).toBeUndefined()
  vi.setSystemTime(new Date(2026, 4, 5, 9))
  expect(await due()).toBe('points')
})

it('has a second announcement after one of type 2, and keeps it for the next start', async () => {
  tells(of('upgrade', 2), of('points', 1), of('later', 1))
  expect(await due()).toBe('upgrade')
  expect(closeAnnouncement('me', of('upgrade', 2))?.id).toBe('points')
  expect(await due()).toBe('points')
  expect(fetchAnnouncements).toHaveBeenCalledTimes(1)
  expect(closeAnnouncement('me', of('points', 1))).toBeUndefined()
  expect(await due()).toBeUndefined()
})

it('does not wait for ever for a second one that never came', async () => {
  tells(of('upgrade', 2))
  await due()
  closeAnnouncement('me', of('upgrade', 2))
  vi.setSystemTime(new Date(2026, 4, 5, 9))
  expect(await due()).toBe('upgrade')

  const stuck = { lastDay: '2026-05-05', isShow: true, isShowOther: true }
  localStorage.setItem('public_notice_task-me', JSON.stringify(stuck))
  localStorage.removeItem('public_notice_other_data-me')
  expect(await due()).toBe('upgrade')
})
