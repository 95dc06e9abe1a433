import { expect, it, vi } from 'vitest'
import { markNow, toggleMark } from './toggleMark'

it('a mark that the platform takes without naming its id is sent once, and its id is read', async () => {
  let shown: string | null = null
  const show = (id: string | null): unknown => (shown = id)
  const add = vi.fn(() => Promise.reject(new Error('again'))).mockResolvedValueOnce('' as never)
  const rest = { idNow: () => shown, remove: vi.fn(), readAgain: async () => show('7') }
  expect(await toggleMark('like 1', { show, add, ...rest })).toBe('added')
  expect(add).toHaveBeenCalledOnce()
  expect(shown).toBe('7')
})

it('after a lost answer, the platform’s word counts, though the learner taps again before it comes', async () => {
  let shown: string | null = null
  let answer = (): void => undefined
  const mark = {
    idNow: () => shown,
    show: (id: string | null): unknown => (shown = id),
    add: () => Promise.reject(new Error('lost')),
    remove: vi.fn(),
    readAgain: () => new Promise<void>((resolve) => (answer = resolve)),
  }
  const clock = vi.spyOn(performance, 'now').mockReturnValue(0)
  const liking = toggleMark('like 2', mark)
  await Promise.resolve()
  clock.mockReturnValue(5000)
  await toggleMark('like 2', mark)
  shown = '7'
  answer()
  await expect(liking).rejects.toThrow('lost')
  expect(markNow('like 2', '7', Date.now())).toBe('7')
  clock.mockRestore()
})
