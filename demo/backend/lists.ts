import { refuse } from './refusal.ts'

/** What requests ask for most. They join: `app.get<ById & Paged>(...)`. */
export type ById = { Params: { id: string } }
export type ByIds = { Querystring: { ids: string } }
/** Lists are asked for by the page, or by their first record. */
export type Sliced = { Querystring: { start?: string; pageSize?: string } }
export type Paged = { Querystring: { page?: string; pageSize?: string } }

/** The record with that id; refuses where there is none. */
export function oneOf<T extends { id: string }>(records: readonly T[], id: string | undefined): T {
  return records.find((record) => record.id === id) ?? refuse(900005, 404)
}

/** The records with these ids, which a comma joins. */
export function someOf<T extends { id: string }>(records: readonly T[], ids = ''): T[] {
  const wanted = new Set(ids.split(','))
  return records.filter(({ id }) => wanted.has(id))
}

/** One for each of these ids: what is gone leaves an empty entry. */
export function eachOf<T extends { id: string }>(records: readonly T[], ids = ''): (T | null)[] {
  return ids.split(',').map((id) => records.find((record) => record.id === id) ?? null)
}

/** The page that a request asks for, with the number of all records. */
export function pageOf<T>(
  records: readonly T[],
  { page = '1', pageSize = '10' }: Paged['Querystring'],
): { items: T[]; recordCount: number } {
  const first = (Number(page) - 1) * Number(pageSize)
  const items = records.slice(first, first + Number(pageSize))
  return { items, recordCount: records.length }
}

/** Like `pageOf`, for a list that is asked for by its first record. */
export function sliceOf<T>(
  records: readonly T[],
  { start = '0', pageSize = '10' }: Sliced['Querystring'],
): { items: T[]; recordCount: number } {
  const first = Number(start)
  return { items: records.slice(first, first + Number(pageSize)), recordCount: records.length }
}

/** The page of one of the many lists of which the platform doesn't tell how long they are. */
export function itemsOf<T>(records: readonly T[], query: Paged['Querystring']): { items: T[] } {
  return only(pageOf(records, query), 'items')
}

/** A page with each record as `look` shows it: only what is sent is worked out. */
export function eachAs<Kept, Shown, Rest extends object>(
  { items, ...page }: { items: Kept[] } & Rest,
  look: (record: Kept) => Shown,
): Omit<Rest, 'items'> & { items: Shown[] } {
  return { ...(page as Omit<Rest, 'items'>), items: items.map((record) => look(record)) }
}

/** A record with these fields alone: the platform sends what it has promised, and the app must get by with that. */
export function only<Kept extends object, Name extends keyof Kept>(
  record: Kept,
  ...names: Name[]
): Pick<Kept, Name> {
  return Object.fromEntries(names.map((name) => [name, record[name]])) as Pick<Kept, Name>
}
