import { expect, it, vi } from 'vitest'
import { useLoaded } from './useLoaded'
import { usePartedList, type PartedRow } from './usePartedList'

it.each([
  { parts: 'one fails', first: ['a'], second: undefined, rows: ['a', 'missing 1'], status: 'ready' },
  { parts: 'the first fails', first: undefined, second: ['b'], rows: ['missing 0', 'b'], status: 'ready' },
  { parts: 'both fail', first: undefined, second: undefined, rows: [], status: 'failed' },
  { parts: 'one is empty, one fails', first: [], second: undefined, rows: [], status: 'failed' },
  { parts: 'there is nothing', first: [], second: [], rows: [], status: 'empty' },
])('where $parts, the list says $status and shows $rows', async ({ first, second, rows, status }) => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const partOf = (ids?: string[]) =>
    useLoaded<true, PartedRow[]>(
      () => true,
      async () => {
        if (!ids) throw new Error('refused')
        return ids.map((id) => ({ id }))
      },
    )
  const parts = [partOf(first), partOf(second)]
  const list = usePartedList(() => parts.map((of) => ({ of, rows: of.value.value })))
  expect(list.status.value).toBe('loading')
  await vi.waitFor(() => expect(list.isLoading.value).toBe(false))
  expect(list.rows.value.map(({ id }) => id)).toEqual(rows)
  expect(list.status.value).toBe(status)
})
