import { nextTick } from 'vue'
import { afterEach, expect, it, vi } from 'vitest'
import { arrivals } from '../arrivals'
import { RequestFailure } from '../httpClient'
import { root } from '../root'
import { usePagedList, useWholeList, type Page } from './usePagedList'

afterEach(() => void vi.useRealTimers())

type Row = { id: string }

/** A backend whose rows change, and whose answers come when the test says so. */
function backendWith(...ids: string[]) {
  const waiting: (() => void)[] = []
  return {
    ids,
    held: false,
    answerNext: () => waiting.shift()?.(),
    async fetchPage(page: number, pageSize: number): Promise<Page<Row>> {
      const answer = {
        items: ids.slice((page - 1) * pageSize, page * pageSize).map((id) => ({ id })),
        recordCount: ids.length,
      }
      if (this.held) await new Promise<void>((resolve) => waiting.push(resolve))
      return answer
    },
  }
}
const idsOf = (list: { rows: { value: Row[] } }): string => list.rows.value.map((row) => row.id).join('')

it('reads a list to its end, each row once', async () => {
  const backend = backendWith('a', 'b', 'c', 'd', 'e')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  expect(idsOf(list)).toBe('ab')

  backend.ids.unshift('new') // Pushes "b" onto the second page.
  await list.loadMore()
  await list.loadMore()
  await list.loadMore()
  expect(idsOf(list)).toBe('abcde')
  expect(list.isAtEnd.value).toBe(true)
})

it('a list that is asked for again before it stands shows what comes first, unless it was for something else', async () => {
  const backend = backendWith('a', 'b')
  backend.held = true
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size))
  const first = list.reload()
  backend.ids.push('c')
  const second = list.refresh()
  backend.answerNext()
  await first
  expect([idsOf(list), list.isLoading.value]).toEqual(['ab', true])
  backend.answerNext()
  await second
  expect(idsOf(list)).toBe('abc')

  const old = list.restart()
  backend.ids.length = 1
  const narrowed = list.restart()
  backend.answerNext()
  await old
  expect(idsOf(list)).toBe('')
  backend.answerNext()
  await narrowed
  expect(idsOf(list)).toBe('a')
})

it('shows every row of a list that has no ids, and ends with a page without any where nobody counts', async () => {
  const pages = [['a', 'b'], ['c', 'd'], []]
  const list = usePagedList<{ id?: string; name: string }>(
    async (page) => ({ items: pages[page - 1]!.map((name) => ({ name })) }),
    2,
  )
  await list.reload()
  await list.loadMore()
  expect(list.isAtEnd.value).toBe(false)
  await list.loadMore()
  expect(list.rows.value.map(({ name }) => name).join('')).toBe('abcd')
  expect(list.isAtEnd.value).toBe(true)
})

it('goes on after a page that lacks a row, though the platform counts more', async () => {
  const pages = ['a', 'bc', 'd']
  const asked: number[] = []
  const list = usePagedList<Row>(async (page) => {
    asked.push(page)
    return { items: [...pages[page - 1]!].map((id) => ({ id })), recordCount: 5 }
  }, 2)
  while (!list.isAtEnd.value && asked.length < 9) await list.loadMore()
  expect(idsOf(list)).toBe('abcd')
  expect(asked).toEqual([1, 2, 3])
})

it('skips no row after a deletion', async () => {
  const backend = backendWith('a', 'b', 'c', 'd')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  backend.ids.shift()
  list.remove('a')
  await list.loadMore()
  await list.loadMore()
  expect(idsOf(list)).toBe('bcd')
})

it('skips no row where one is deleted while the next page is on its way', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const backend = backendWith(...'abcdefg')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  backend.held = true
  const late = list.loadMore()
  vi.advanceTimersByTime(100)
  list.remove('a')
  backend.ids.shift()
  backend.answerNext()
  await late
  backend.held = false
  while (!list.isAtEnd.value) await list.loadMore()
  expect(idsOf(list)).toBe('bcdefg')
})

it('what was deleted stays away while the platform reads from an older copy, unless it may come back', async () => {
  vi.useFakeTimers()
  const backend = backendWith('a', 'b', 'c')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  list.remove('a')
  await list.refresh()
  expect(idsOf(list)).toBe('b')
  // The pages that were read meanwhile are those of the copy.
  const before = arrivals.value
  vi.advanceTimersByTime(30_000)
  expect(arrivals.value).toBeGreaterThan(before)
  await list.refresh()
  expect(idsOf(list)).toBe('ab')

  const putBack = list.remove('a')
  await list.refresh()
  putBack()
  await list.refresh()
  expect(idsOf(list)).toBe('ab')
  list.remove('a')
  await list.restart()
  expect(idsOf(list)).toBe('ab')
})

it('a row that was skipped after a deletion comes a little later, where the platform reads from an older copy', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  // Nothing else was changed lately.
  vi.advanceTimersByTime(60_000)
  const backend = backendWith('a', 'b', 'c', 'd', 'e', 'f')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  await list.loadMore()
  list.remove('a')
  await list.loadMore()
  backend.ids.shift()
  await list.loadMore()
  expect(idsOf(list)).toBe('bcdf')

  vi.advanceTimersByTime(4000)
  expect(list.isOld()).toBe(true)
  await list.refresh()
  expect(idsOf(list)).toBe('bcdef')
  expect(list.isOld()).toBe(false)
})

it('a row that the platform numbers goes by the text that an address holds', async () => {
  const list = usePagedList(async () => ({ items: [{ id: 7001 as unknown as string }, { id: 'b' }] }))
  await list.reload()
  const putBack = list.remove('7001')
  expect(idsOf(list)).toBe('b')
  await list.refresh()
  expect(idsOf(list)).toBe('b')
  putBack()
  await list.refresh()
  expect(idsOf(list)).toBe('7001b')
})

it('puts back what the platform keeps, but never among the rows of another filter', async () => {
  const backend = backendWith('a', 'b', 'c')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  list.remove('a')()
  expect(idsOf(list)).toBe('ab')

  const putBack = list.remove('a')
  backend.ids.splice(0, 3, 'x', 'y', 'z')
  await list.restart()
  putBack()
  await list.loadMore()
  expect(idsOf(list)).toBe('xyz')
})

it('a reload makes earlier requests void', async () => {
  const backend = backendWith('a', 'b', 'c')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  backend.held = true
  const late = list.loadMore()
  backend.held = false
  await list.reload()
  backend.answerNext()
  await late
  expect(idsOf(list)).toBe('ab')
})

it.each([
  { answer: () => Promise.resolve({ items: [], recordCount: 0 }), status: 'empty' },
  { answer: () => Promise.reject(new Error('no network')), status: 'failed' },
  // Without a reason, a gateway on the way may have said so, for a while.
  { answer: () => Promise.reject(new RequestFailure('refused', 403)), status: 'failed' },
  { answer: () => Promise.reject(new RequestFailure('refused', 403, { errorCode: 3 })), status: 'forbidden' },
  { answer: () => Promise.reject(new RequestFailure('refused', 404, { errorCode: 3 })), status: 'gone' },
  { answer: () => Promise.reject(new RequestFailure('refused', 400, { errorCode: 7 })), status: 'refused' },
])('an empty or refused list is $status', async ({ answer, status }) => {
  const list = usePagedList<Row>(answer)
  expect(list.status.value).toBe('loading')
  await list.reload()
  expect(list.status.value).toBe(status)
})

it('keeps its rows when a later page fails, and tries that page again', async () => {
  const backend = backendWith('a', 'b', 'c')
  let isCutOff = false
  const list = usePagedList<Row>(async (page, size) => {
    if (isCutOff) throw new Error('no network')
    return backend.fetchPage(page, size)
  }, 2)
  await list.reload()
  isCutOff = true
  await list.loadMore()
  expect([idsOf(list), list.status.value, list.hasMoreFailed.value]).toEqual(['ab', 'ready', true])
  isCutOff = false
  await list.loadMore()
  expect(idsOf(list)).toBe('abc')
})

it('a reload that fails says so and leaves what is shown, until the network is back', async () => {
  const backend = backendWith('a', 'b', 'c')
  let isCutOff = false
  const list = usePagedList<Row>(async (page, size) => {
    if (isCutOff) throw new Error('no network')
    return backend.fetchPage(page, size)
  }, 2)
  expect(await list.reload()).toBe(true)
  isCutOff = true
  expect(await list.reload()).toBe(false)
  expect([idsOf(list), list.hasMoreFailed.value]).toEqual(['ab', false])

  isCutOff = false
  backend.ids.unshift('new')
  root.isConnectNetwork = false
  await nextTick()
  root.isConnectNetwork = true
  await vi.waitFor(() => expect(idsOf(list)).toBe('newa'))
})

it('what the learner has added themselves doesn’t stand for a list that couldn’t be read', async () => {
  const list = usePagedList<Row>(() => Promise.reject(new Error('no network')))
  list.rows.value = [{ id: 'own' }]
  await list.reload()
  expect([idsOf(list), list.hasMoreFailed.value]).toEqual(['own', true])
})

it('a list that comes at once is at its end, and a reload shows what is new', async () => {
  const rows = ['a', 'b', 'c'].map((id) => ({ id }))
  const list = useWholeList(async () => [...rows])
  await list.loadMore()
  expect([idsOf(list), list.isAtEnd.value]).toEqual(['abc', true])
  rows.pop()
  await list.reload()
  expect(idsOf(list)).toBe('ab')
})

it('goes on by cursor, also past rows that the learner may not see', async () => {
  const pages: Record<string, { ids: string; next: string }> = {
    '': { ids: '', next: 'second' },
    second: { ids: 'a', next: 'third' },
    third: { ids: 'bc', next: '' },
  }
  const list = usePagedList<Row>(async (_page, _size, index) => {
    const { ids, next } = pages[index]!
    const items = [...ids].map((id) => ({ id }))
    return { items, delivered: 2, recordCount: next ? Infinity : 0, index: next }
  }, 2)
  await list.reload()
  expect(list.status.value).toBe('loading')
  await list.loadMore()
  await list.loadMore()
  await list.loadMore()
  expect(idsOf(list)).toBe('abc')
  expect(list.isAtEnd.value).toBe(true)
})

it('whoever comes back finds as many rows as they left, as they are now', async () => {
  const backend = backendWith('a', 'b', 'c', 'd', 'e', 'f')
  const list = usePagedList<Row>((page, size) => backend.fetchPage(page, size), 2)
  await list.reload()
  await list.loadMore()
  backend.ids.splice(1, 1, 'B')
  await list.refresh()
  expect(idsOf(list)).toBe('aBcd')
  await list.loadMore()
  expect(idsOf(list)).toBe('aBcdef')
})

it('whoever comes back finds rows without ids once, too, where others have come since', async () => {
  const names = [...'abcde']
  const list = usePagedList<{ id?: string; name: string }>(async (page, size) => {
    const items = names.slice((page - 1) * size, page * size).map((name) => ({ name }))
    return { items, recordCount: items.length < size ? (page - 1) * size + items.length : undefined }
  }, 2)
  while (!list.isAtEnd.value) await list.loadMore()
  names.push('f', 'g')
  await list.refresh()
  while (!list.isAtEnd.value) await list.loadMore()
  expect(list.rows.value.map(({ name }) => name).join('')).toBe('abcdefg')
})
