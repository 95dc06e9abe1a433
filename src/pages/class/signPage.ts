import { getSignListFn, type Attendance, type SignSession } from '@/api/class/attendance'
import { date } from '@/commons/time'
import type { Page } from '@/commons/usePagedList'
import { platformNow } from '@/store/class/platformClock'

type Query = { classId: string; page: number; pageSize: number; status: Attendance | '' }

/** Sessions come in the order of their time. The first page of all reaches today, however many lie before. */
export async function signPage({ page, ...query }: Query): Promise<Page<SignSession>> {
  const { items, recordCount } = await getSignListFn({ ...query, page })
  const today = date(platformNow())
  const endsBeforeToday = (): boolean => date(items[items.length - 1]?.startTime) < today
  if (page > 1 || query.status) return { items, recordCount }
  for (let next = 2; items.length < recordCount && endsBeforeToday(); next += 1) {
    const more = await getSignListFn({ ...query, page: next })
    if (!more.items.length) break
    items.push(...more.items)
  }
  return { items, recordCount }
}
