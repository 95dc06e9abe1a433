import { beforeEach, expect, it, vi } from 'vitest'
import { startPlugin } from '@/commons/plugin'
import { qrSign } from './qrCode'

vi.mock('@/commons/plugin')
vi.useFakeTimers()
beforeEach(() => vi.advanceTimersByTime(1000))

it.each([
  { answer: { androidSuc: '{"code":"1","text":"a"}' }, scanned: [['a']], typed: [] },
  { answer: { androidSuc: '{"code":"0","text":"123"}' }, scanned: [], typed: [['123']] },
  { answer: { iosSuc: { text: '{"businessId":"7"}' } }, scanned: [['{"businessId":"7"}']], typed: [] },
  { answer: { iosSuc: { text: '' } }, scanned: [], typed: [] },
])('$answer is heard as scanned $scanned, typed $typed', async ({ answer, scanned, typed }) => {
  vi.mocked(startPlugin).mockImplementation((_action, call = {}) => {
    const listeners = call as Record<string, (answer: unknown) => void>
    for (const [name, value] of Object.entries(answer)) listeners[name]?.(value)
  })
  const [hearsScanned, hearsTyped] = [vi.fn(), vi.fn()]
  // With a double tap, too.
  for (const _ of ['once', 'twice']) await qrSign(hearsScanned, hearsTyped)
  expect(hearsScanned.mock.calls).toEqual(scanned)
  expect(hearsTyped.mock.calls).toEqual(typed)
})
