import { afterEach, expect, it, vi } from 'vitest'
import { RequestFailure } from '@/commons/httpClient'
import { showToast } from '@/commons/toast'
import { removeRow } from './removeRow'
import { usePagedList } from './usePagedList'

vi.mock('@/commons/messageBox', () => ({ showMessageBox: async () => true }))
vi.mock('@/commons/toast', () => ({ showToast: vi.fn() }))
afterEach(() => void vi.useRealTimers())

it.each([
  { what: 'is done', isTaken: true, left: 'ac', isToldDone: true },
  { what: 'is done, though an older copy is read at first', left: 'ac', isToldDone: true },
  { what: 'is refused', failure: new RequestFailure('refused', 400), left: 'abc', isToldDone: false },
  {
    what: 'is refused once the list was read anew',
    isRead: true,
    failure: new RequestFailure('refused', 400),
    left: 'abc',
    isToldDone: false,
  },
  {
    what: 'was done before',
    failure: new RequestFailure('refused', 404),
    isTaken: true,
    left: 'ac',
    isToldDone: true,
  },
  {
    what: 'is done, but the answer is lost',
    failure: new RequestFailure('lost'),
    isTaken: true,
    left: 'ac',
    isToldDone: true,
  },
  { what: 'gets lost', failure: new RequestFailure('lost'), left: 'abc', isToldDone: false },
])('a deletion that $what leaves $left', async ({ failure, isTaken, isRead, left, isToldDone }) => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  let ids = [...'abc']
  const list = usePagedList(async () => ({ items: ids.map((id) => ({ id })), recordCount: ids.length }))
  await list.reload()

  const shown: string[] = []
  const idsShown = (): string => list.rows.value.map(({ id }) => id).join('')
  await removeRow(
    list,
    { id: 'b' },
    {
      asks: 'sure?',
      says: 'gone',
      send: async () => {
        if (isRead) await list.refresh()
        shown.push(idsShown())
        vi.setSystemTime(Date.now() + 10_000)
        if (isTaken) ids = ids.filter((id) => id !== 'b')
        if (failure) throw failure
      },
    },
  )
  expect(shown).toEqual(['ac'])
  await vi.waitFor(() => expect([idsShown(), list.isLoading.value]).toEqual([left, false]))
  expect(vi.mocked(showToast).mock.lastCall![0] === 'gone').toBe(isToldDone)
})
