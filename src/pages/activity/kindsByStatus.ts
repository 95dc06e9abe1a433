import type { ListQuery } from '@/api/activity'
import type { ListKind } from '@/commons/lists/listKind'
import type { Page } from '@/commons/lists/usePagedList'
import type { ActivityCard } from './cards'
import { activityStrings } from './i18n'

type Kind<Row extends { id: string }> = Omit<ListKind<Row, ActivityCard>, 'fetch'> & {
  fetch: (query: ListQuery) => Promise<Page<Row>>
}

/** A list behind each tab: all activities of a kind, those that run, that are about to start, that are over. */
export function kindsByStatus<Row extends { id: string }>(kind: Kind<Row>): ListKind<Row, ActivityCard>[] {
  return activityStrings.act.actTabs.map((name, searchStatus) => ({
    pageSize: 30,
    ...kind,
    name,
    fetch: (query) => kind.fetch({ ...query, searchStatus }),
  }))
}
