/*
 * Checks when `useWorkDraft` writes to the phone and when it tells of a failed write. Storage is
 * replaced by one fixed draft for 'work' and a spy for changes, so the tests see each write
 * without keeping anything.
 */
import { expect, it, vi } from 'vitest'
import { changeKept } from '@/commons/storage/keptValues'
import { showToast } from '@/commons/toast'
import { useWorkDraft } from './useWorkDraft'

vi.mock('@/commons/toast')

/**
 * The array follows the field order of `workText`: title, content, contentTxt.
 */
const kept = { '': { work: { workEdit: ['周报', '<p>写完了</p>', '写完了'] } } }
// Vitest lifts this call above the imports; that works because `kept` is read only once
// `keptValue` is called.
vi.mock('@/commons/storage/keptValues', () => ({
  // Each reader gets a copy of its own, so a change to one can't reach the next.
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

it('a phone without any room is told of once somebody writes, not when they open what was handed in', async () => {
  const isFull = new DOMException('', 'QuotaExceededError')
  vi.mocked(changeKept).mockRejectedValue(isFull)
  const storing = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw isFull
  })
  // Nothing is kept under 'other', so the draft begins with this text.
  const handedIn = { title: '周报', content: '<p>写完了</p>', contentTxt: '写完了' }
  const { text, keeping, settle } = useWorkDraft('other', handedIn)
  await vi.waitFor(() => expect(text.value).toEqual(handedIn))
  // Only markup and a line break differ: `isSameWork` still holds, so the write doesn't count as
  // typed. The new title below does.
  text.value = { ...handedIn, content: '<p>写完了</p><p></p>', contentTxt: '写完了\n' }
  await keeping()
  await settle(handedIn)
  expect(showToast).not.toHaveBeenCalled()

  text.value = { ...handedIn, title: '月报' }
  await keeping()
  expect(showToast).toHaveBeenCalledOnce()
  storing.mockRestore()
})
