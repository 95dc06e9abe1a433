import { expect, it, vi } from 'vitest'
import { wholeList } from './wholeList'

it.each([
  { pages: ['ab', 'cd', 'e'], recordCount: 5, rows: 'abcde' },
  // One was withdrawn, and one has moved on to the next page meanwhile.
  { pages: ['a-', 'ac', 'de'], recordCount: 6, rows: 'acde' },
  { pages: ['ab', ''], rows: 'ab' },
  { pages: ['ab', '--', 'c', ''], rows: 'abc' },
])('a list of the pages $pages is read to its end, and no further', async ({ pages, recordCount, rows }) => {
  const fetchPage = vi.fn(async (page: number) => {
    const sent = [...pages[page - 1]!]
    return {
      items: sent.filter((id) => id !== '-').map((id) => ({ id })),
      delivered: sent.length,
      recordCount,
    }
  })
  const read = await wholeList(fetchPage, 2)
  expect(read.map(({ id }) => id).join('')).toBe(rows)
  expect(fetchPage).toHaveBeenCalledTimes(pages.length)
})
