import { date } from '@/commons/time'
import { joinPages } from '@/commons/lists/joinPages'
import type { Page } from '@/commons/lists/usePagedList'
import { platformNow } from '@/commons/time/platformClock'

/** Sessions come in the order of their time. Their first page reaches today, however many lie before. */
export async function untilToday<Session extends { startTime: number }>(
  fetchPage: (page: number) => Promise<Page<Session>>,
): Promise<Page<Session>> {
  let whole = await fetchPage(1)
  const today = date(platformNow())
  const endsBefore = ({ items }: Page<Session>): boolean => date(items[items.length - 1]?.startTime) < today
  const isEnd = ({ items, delivered = items.length, recordCount = Infinity }: Page<Session>): boolean =>
    delivered >= recordCount
  for (let page = 2; !isEnd(whole) && endsBefore(whole); page += 1) {
    const more = await fetchPage(page)
    whole = joinPages([whole, more])
    if (!more.items.length) break
  }
  return whole
}
