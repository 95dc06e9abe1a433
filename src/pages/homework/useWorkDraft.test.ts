import { expect, it, vi } from 'vitest'
import { changeKept } from '@/commons/storage/keptValues'
import { useWorkDraft } from './useWorkDraft'

const kept = { '': { work: { workEdit: ['周报', '<p>写完了</p>', '写完了'] } } }
vi.mock('@/commons/storage/keptValues', () => ({
  keptValue: () => Promise.resolve(structuredClone(kept)),
  changeKept: vi.fn(() => Promise.resolve()),
}))

it('who only opens a homework undoes nothing that another window writes in that moment', async () => {
  const { text, keeping } = useWorkDraft('work')
  await vi.waitFor(() => expect(text.value?.title).toBe('周报'))
  await keeping()
  expect(changeKept).not.toHaveBeenCalled()

  text.value = { ...text.value!, title: '月报' }
  await keeping()
  expect(changeKept).toHaveBeenCalledOnce()
})
