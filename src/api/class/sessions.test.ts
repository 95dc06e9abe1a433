/*
 * Checks that counts for many sessions are fetched in requests of bounded length and still come
 * back complete.
 */
import { expect, it, vi } from 'vitest'
import { request } from '@/commons/request'
import { getProfileSignCount } from './sessions'

it('the sessions of a whole year are counted, in requests that no server turns down', async () => {
  const get = vi.spyOn(request, 'get').mockImplementation(async (_path, query) => {
    const ids = JSON.parse(String((query as { signIds: string }).signIds)) as string[]
    // The first id of each request gets no row, so places 0, 50 and 100 have to come out as 0
    // instead of missing.
    return ids.slice(1).map((signId) => ({ signId, signNum: 7 }))
  })
  const ids = Array.from({ length: 120 }, (_, index) => `c0a80001-0000-4000-8000-000000000${100 + index}`)
  const counts = await getProfileSignCount('class', ids)

  expect(ids.map((id) => counts.get(id)?.signNum)).toEqual(ids.map((_, index) => (index % 50 ? 7 : 0)))
  for (const [, query] of get.mock.calls) {
    // Fifty encoded ids take 2253 characters; all 120 at once would take 5403 and fail here.
    expect(encodeURIComponent((query as { signIds: string }).signIds).length).toBeLessThan(4000)
  }
})
