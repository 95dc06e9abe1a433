import { date } from '@/commons/time'
import type { Page } from '@/commons/lists/usePagedList'
import { platformNow } from '@/commons/time/platformClock'

/** Sessions come in the order of their time. Their first page reaches today, however many lie before. */
export async function untilToday<Session extends { startTime: number }>(
  fetchPage: (page: number) => Promise<Page<Session>>,
): Promise<Page<Session>> {
  let { items, recordCount } = await fetchPage(1)
  const today = date(platformNow())
  const endsBefore = (): boolean => date(items[items.length - 1]?.startTime) < today
  for (let page = 2; items.length < (recordCount ?? Infinity) && endsBefore(); page += 1) {
    const more = await fetchPage(page)
    recordCount = more.recordCount
    if (!more.items.length) break
    items = [...items, ...more.items]
  }
  return { items, recordCount }
}
