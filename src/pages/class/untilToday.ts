import { date } from '@/commons/time'
import { joinPages } from '@/commons/lists/joinPages'
import type { Page } from '@/commons/lists/usePagedList'
import { platformNow } from '@/commons/time/platformClock'

/** Pages that are asked for at once: a class of a year has many behind it, and somebody waits at the door. */
const together = 3

/** Sessions come in the order of their time. Their first page reaches today, however many lie before. */
export async function untilToday<Session extends { startTime: number }>(
  fetchPage: (page: number) => Promise<Page<Session>>,
): Promise<Page<Session>> {
  let whole = await fetchPage(1)
  const { delivered: pageSize = whole.items.length, recordCount = Infinity } = whole
  const pageCount = pageSize ? Math.ceil(recordCount / pageSize) : 1
  const today = date(platformNow())
  for (let next = 2; next <= pageCount; next += together) {
    if (date(whole.items[whole.items.length - 1]?.startTime) >= today) break
    const pages = Array.from({ length: Math.min(together, pageCount - next + 1) }, (_, at) => next + at)
    const more = await Promise.all(pages.map(fetchPage))
    whole = joinPages([whole, ...more])
    if (more.some(({ items, delivered = items.length }) => !delivered)) break
  }
  return whole
}
