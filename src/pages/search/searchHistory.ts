import { readJson, writeJson, writeText } from '@/commons/storage'

/** A label has an id, a typed text has none. */
export type PastSearch = { name: string; id?: string }

/** One list for the phone, whoever holds it. */
const storageKey = 'history-search'
const remembered = 6

export function pastSearches(): PastSearch[] {
  const searches = readJson<PastSearch[]>(storageKey)
  return Array.isArray(searches) ? searches : []
}

/** The newest stands first, and each name once. */
export function rememberSearch(search: PastSearch): void {
  if (!search.name) return
  const others = pastSearches().filter(({ name }) => name !== search.name)
  writeJson(storageKey, [search, ...others].slice(0, remembered))
}

export function forgetSearches(): void {
  writeText(storageKey, '')
}
