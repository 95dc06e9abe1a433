import { localforageKeys } from './localforageKeys'

/**
 * Local and session storage that never stop the app: a phone may be full, a web view may forbid storage,
 * and a stored text may be damaged.
 */
type Place = 'localStorage' | 'sessionStorage'

export function readText(key: string, place: Place = 'localStorage'): string {
  try {
    return window[place].getItem(key) ?? ''
  } catch (error) {
    console.error(error)
    return ''
  }
}

/** The stored record; null where there is none, and where its text can't be read. */
export function readJson<T>(key: string, place: Place = 'localStorage'): T | null {
  const text = readText(key, place)
  if (!text) return null
  try {
    return JSON.parse(text) as T
  } catch {
    console.warn(`The stored entry "${key}" can't be read and counts as missing.`)
    return null
  }
}

/** Tells whether the text was stored: what must not be lost has to look. */
export function writeText(key: string, text: string, place: Place = 'localStorage'): boolean {
  try {
    window[place].setItem(key, text)
    return true
  } catch (error) {
    console.error(`"${key}" could not be stored:`, error)
    return false
  }
}

export function writeJson(key: string, value: unknown, place: Place = 'localStorage'): boolean {
  return writeText(key, JSON.stringify(value), place)
}

/** What the app can load again. */
const dispensable: string[] = [localforageKeys.user.STORES, 'appStoreDatas']

/** For what must not be lost: on a full phone, copies that the app can load again make room. */
export function keepJson(key: string, value: unknown): boolean {
  if (writeJson(key, value)) return true
  for (const copy of dispensable) removeStored(copy)
  return writeJson(key, value)
}

export function removeStored(key: string, place: Place = 'localStorage'): void {
  try {
    window[place].removeItem(key)
  } catch (error) {
    console.error(error)
  }
}
