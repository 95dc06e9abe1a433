import { expect, it, vi } from 'vitest'
import { request } from '@/commons/request'
import { withCourses } from './centre/approvals'
import { getMyCollection } from './collections'

const ids = Array.from({ length: 220 }, (_, at) => `c0a80001-0000-4000-8000-000000000${100 + at}`)

// Who comes back to a long list has all of it read at once.
it.each([
  {
    what: 'what was collected has its cover',
    read: async () =>
      (await getMyCollection('1', { page: 1, pageSize: 220 })).items.map(({ coverPath }) => coverPath),
  },
  {
    what: 'requests for courses have their names',
    read: async () => {
      const items = ids.map((id) => ({ processInstanceId: id, businessId: `${id}_1`, createTime: 0 }))
      return (await withCourses({ items })).items.map(({ approvalContent }) => approvalContent)
    },
  },
])('$what, however long the list is', async ({ read }) => {
  vi.spyOn(request, 'get').mockImplementation(async (_path, query) => {
    const asked = (query as { ids?: string }).ids
    if (!asked) return { items: ids.map((businessId) => ({ businessId })), recordCount: ids.length }
    // Servers refuse longer addresses.
    if (encodeURIComponent(asked).length > 4000) throw new Error('414')
    return asked.split(',').map((id) => ({ id, name: id, coverPath: id }))
  })
  expect(await read()).toEqual(ids)
})
