import { readJson, writeJson } from '../storage'

const mostKept = 200

/**
 * What learners leave on their screens, for those that are built anew when they come back, also after the phone has
 * dropped the page. The newest comes last: only so many outlive it.
 */
export function leftBehind<Left>(storageKey: string): Map<string, Left> {
  const left = new Map(readJson<[string, Left][]>(storageKey, 'sessionStorage'))
  const keep = (): void => void writeJson(storageKey, [...left].slice(-mostKept), 'sessionStorage')
  window.addEventListener('pagehide', keep)
  // Of a page that the phone ends in the background, nothing more is heard.
  document.addEventListener('visibilitychange', keep)
  return left
}
