import { expect, it, vi } from 'vitest'
import { getLotteryInfo, type LotteryInfo } from '@/api/points/lottery'
import { drawAttempt } from './drawAttempt'

vi.mock('@/api/points/lottery', () => ({
  getLotteryInfo: vi.fn(),
  lotteryRecord: async () => ({ items: [] }),
}))

it.each([
  { freeCount: 1, integral: 50, now: { freeCount: 0, ownerIntegral: 900 }, isDrawn: true },
  { freeCount: 1, integral: 50, now: { freeCount: 1, ownerIntegral: 850 }, isDrawn: false },
  { freeCount: 0, integral: 50, now: { freeCount: 0, ownerIntegral: 850 }, isDrawn: true },
  { freeCount: 0, integral: 50, now: { freeCount: 0, ownerIntegral: 880 }, isDrawn: false },
  { freeCount: 0, integral: 0, now: { freeCount: 0, ownerIntegral: 900 }, isDrawn: false },
])(
  'with $freeCount free draws, or for $integral of 900 points, $now tells of a draw: $isDrawn',
  async ({ now, isDrawn, ...before }) => {
    vi.mocked(getLotteryInfo).mockResolvedValue(now as LotteryInfo)
    const { hasArrived } = drawAttempt('spring', '0', async () => {}, vi.fn())
    expect(!!(await hasArrived!({ ...before, ownerIntegral: 900, won: [] }))).toBe(isDrawn)
  },
)
