import { localforageKeys } from './localforageKeys'

/**
 * Local and session storage that never stop the app: a phone may be full, a web view may forbid storage,
 * and a stored text may be damaged.
 */
type Place = 'localStorage' | 'sessionStorage'

/** What nothing could be stored of. This page remembers it, until somebody has written there since. */
const unstored = new Map<string, { text: string; instead: string }>()

const nameOf = (key: string, place: Place): string => `${place} ${key}`

export function readText(key: string, place: Place = 'localStorage'): string {
  const stored = storedText(key, place)
  const newer = unstored.get(nameOf(key, place))
  if (newer?.instead === stored) return newer.text
  unstored.delete(nameOf(key, place))
  return stored
}

function storedText(key: string, place: Place): string {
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

/** Copies of what the app can load again. On a full phone, they make room for everything else. */
const copies: string[] = [localforageKeys.user.STORES, 'appStoreDatas']

/**
 * False: the text could not be stored, and is gone with this page. Who keeps what must not be lost looks, and tells the
 * learner.
 */
export function writeText(key: string, text: string, place: Place = 'localStorage'): boolean {
  const isStored = store(key, text, place) || (makeRoomFor(key, place) && store(key, text, place))
  if (isStored) unstored.delete(nameOf(key, place))
  else if (!copies.includes(key)) unstored.set(nameOf(key, place), { text, instead: storedText(key, place) })
  return isStored
}

function store(key: string, text: string, place: Place): boolean {
  try {
    window[place].setItem(key, text)
    return true
  } catch (error) {
    console.warn(`"${key}" could not be stored:`, String(error))
    return false
  }
}

function makeRoomFor(key: string, place: Place): boolean {
  const found = place === 'localStorage' ? copies.filter((copy) => storedText(copy, place)) : []
  if (copies.includes(key) || !found.length) return false
  found.forEach((copy) => removeStored(copy))
  return true
}

export function writeJson(key: string, value: unknown, place: Place = 'localStorage'): boolean {
  return writeText(key, JSON.stringify(value), place)
}

export function removeStored(key: string, place: Place = 'localStorage'): void {
  unstored.delete(nameOf(key, place))
  try {
    window[place].removeItem(key)
  } catch (error) {
    console.error(error)
  }
}
