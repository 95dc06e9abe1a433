import { fetchSummaries, type Summary, type SummaryKind } from '@/api/summaries'
import { wait } from '@/commons/time/wait'

type Gathering = { ids: Set<string>; answer: Promise<Summary[]> }

const gatherings = new Map<SummaryKind, Gathering>()
export const gatherMilliseconds = 30

/** Courses, exams ... by their ids. What several blocks ask for within a moment comes with one request a kind. */
export function findSummaries(kind: SummaryKind, wanted: string[]): Promise<Summary[]> {
  const gathering = gatherings.get(kind) ?? gather(kind)
  for (const id of wanted) gathering.ids.add(id)
  return gathering.answer
}

function gather(kind: SummaryKind): Gathering {
  const ids = new Set<string>()
  const answer = wait(gatherMilliseconds).then(() => {
    gatherings.delete(kind)
    return fetchSummaries(kind, [...ids])
  })
  const gathering = { ids, answer }
  gatherings.set(kind, gathering)
  return gathering
}
