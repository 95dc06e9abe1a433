import { expect, it, vi } from 'vitest'
import { getMySectionTasks, getMyTasks, type TaskQuery } from '@/api/class/tasks'
import { fetchTasks } from './taskPages'

vi.mock('@/api/class/tasks')

const counts = { activities: 15, parts: 12 }
const asked: string[] = []
function answer(kind: keyof typeof counts): never {
  return (async (_id: string, { page, pageSize, activityType }: TaskQuery) => {
    asked.push(`${kind} ${page} of type "${activityType}"`)
    const recordCount = counts[kind]
    return { recordCount, items: Array(Math.min(pageSize, recordCount - (page - 1) * pageSize)).fill({}) }
  }) as never
}

it.each([
  {
    type: '' as const,
    pages: ['activities 1 of type ""', 'activities 2 of type ""', 'parts 1 of type ""', 'parts 2 of type ""'],
    rows: 27,
  },
  // An evaluation has another code among the parts.
  {
    type: 2,
    pages: [
      'activities 1 of type "2"',
      'activities 2 of type "2"',
      'parts 1 of type "3"',
      'parts 2 of type "3"',
    ],
    rows: 27,
  },
  { type: 3, pages: ['activities 1 of type "3"', 'activities 2 of type "3"'], rows: 15 },
])('tasks of type "$type" come in $pages.length pages', async ({ type, pages, rows }) => {
  vi.mocked(getMyTasks).mockImplementation(answer('activities'))
  vi.mocked(getMySectionTasks).mockImplementation(answer('parts'))
  asked.length = 0
  let count = 0
  let index: string | undefined = ''
  do {
    const page = await fetchTasks('class', { type, status: 2 }, 10, index)
    count += page.items.length
    index = page.index
  } while (index)
  expect(asked).toEqual(pages)
  expect(count).toBe(rows)
})

it('whoever comes back finds all that they have seen, and goes on from there', async () => {
  vi.mocked(getMyTasks).mockImplementation(answer('activities'))
  vi.mocked(getMySectionTasks).mockImplementation(answer('parts'))
  const filter = { type: '', status: 2 } as const
  const seen = await fetchTasks('class', filter, 30, '')
  expect(seen.items).toHaveLength(27)
  expect(seen.index).toBe('')

  counts.activities = 45
  const { items, index = '' } = await fetchTasks('class', filter, 30, '')
  expect(items).toHaveLength(30)
  asked.length = 0
  await fetchTasks('class', filter, 10, index)
  expect(asked).toEqual(['activities 4 of type ""'])
})
