import { fetchRecords, type BusinessRecord, type RecordKind } from '@/api/records'

type Gathering = { ids: Set<string>; answer: Promise<Map<string, BusinessRecord>> }

const gatherings = new Map<RecordKind, Gathering>()
export const gatherMilliseconds = 30
/** More ids would make an address too long for some servers. */
const idsOfOneRequest = 100

/** Courses, exams ... by their ids. What several blocks ask for within a moment comes with one request a kind. */
export function findRecords(kind: RecordKind, wanted: string[]): Promise<Map<string, BusinessRecord>> {
  const gathering = gatherings.get(kind) ?? gather(kind)
  for (const id of wanted) gathering.ids.add(id)
  return gathering.answer
}

function gather(kind: RecordKind): Gathering {
  const ids = new Set<string>()
  const answer = new Promise((resolve) => setTimeout(resolve, gatherMilliseconds)).then(async () => {
    gatherings.delete(kind)
    const all = [...ids]
    const requests: Promise<BusinessRecord[]>[] = []
    for (let first = 0; first < all.length; first += idsOfOneRequest) {
      requests.push(fetchRecords(kind, all.slice(first, first + idsOfOneRequest)))
    }
    const records = (await Promise.all(requests)).flat()
    return new Map(records.map((record) => [record.id, record]))
  })
  const gathering = { ids, answer }
  gatherings.set(kind, gathering)
  return gathering
}
