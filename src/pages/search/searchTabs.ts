import type { HitKind } from '@/api/search'
import { kinds, nameOfKind, type Scope } from '@/store/search/kinds'
import type { SearchTitles } from '@/store/search/searchTitles'
import { searchStrings } from './i18n'

/** 0 is everything. */
export type SearchTab = { num: HitKind | 0; name: string }

const numOfScope = new Map(Object.entries(kinds).map(([num, { scope }]) => [scope, Number(num) as HitKind]))

/** The parts that the search has here, named as where the learner comes from. Names of other parts are left out. */
export function tabsOf(type: string, titles: SearchTitles): SearchTab[] {
  const tabs: SearchTab[] = Object.entries(titles).flatMap(([scope, name]) => {
    const num = numOfScope.get(scope as Scope)
    return num ? [{ num, name: name || nameOfKind(num) }] : []
  })
  if (type === 'all') tabs.push({ num: 0, name: searchStrings.all })
  return tabs.sort((one, other) => one.num - other.num)
}

/** What is searched through while a tab is chosen. */
export function scopeOf(tabs: SearchTab[], chosen: number): string {
  if (chosen > 0) return String(chosen)
  return tabs.length ? tabs.map(({ num }) => num).join() : '0, -1'
}

/** The address may have been written by anybody. */
export function titlesOf(text: unknown): SearchTitles {
  try {
    const titles: unknown = JSON.parse(String(text))
    return titles && typeof titles === 'object' ? (titles as SearchTitles) : {}
  } catch {
    return {}
  }
}
