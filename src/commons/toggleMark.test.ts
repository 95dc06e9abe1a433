import { expect, it, vi } from 'vitest'
import { toggleMark } from './toggleMark'

it('a mark that the platform takes without naming its id is sent once, and its id is read', async () => {
  let shown: string | null = null
  const show = (id: string | null): unknown => (shown = id)
  const add = vi.fn(() => Promise.reject(new Error('again'))).mockResolvedValueOnce('' as never)
  const rest = { idNow: () => shown, remove: vi.fn(), readAgain: async () => show('7') }
  expect(await toggleMark('like 1', { show, add, ...rest })).toBe('added')
  expect(add).toHaveBeenCalledOnce()
  expect(shown).toBe('7')
})
