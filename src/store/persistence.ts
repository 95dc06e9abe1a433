import type { Pinia, PiniaPluginContext, StateTree } from 'pinia'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { readJson, removeStored, writeJson } from '@/commons/storage'
import { clearNotifications } from './pushReceiver'

declare module 'pinia' {
  // eslint-disable-next-line @typescript-eslint/no-unused-vars -- the interface's own parameters
  export interface DefineStoreOptionsBase<S extends StateTree, Store> {
    /** The module's state survives a restart of the app. */
    persist?: boolean
  }
}

const storageKey = localforageKeys.user.STORES
/** Changes of one step are written together. */
const quietMilliseconds = 50

type Kept = { store: PiniaPluginContext['store']; persist: boolean }

const keptStores = new Map<string, Kept>()
let saved: Record<string, StateTree> = {}
let timer: ReturnType<typeof setTimeout> | undefined

/** Restores what was saved of the persisted modules, and saves their changes. */
export function keepStores(pinia: Pinia): void {
  keptStores.clear()
  saved = readJson<Record<string, StateTree>>(storageKey) ?? {}
  pinia.use(keepStore)
  window.addEventListener('pagehide', saveNow)
  document.addEventListener('pause', saveNow)
}

function keepStore({ store, options }: PiniaPluginContext): void {
  keptStores.set(store.$id, { store, persist: !!options.persist })
  if (!options.persist) return

  const earlier = saved[store.$id]
  if (earlier && typeof earlier === 'object') store.$patch(earlier)
  store.$subscribe(saveSoon, { detached: true })
}

function saveSoon(): void {
  timer ??= setTimeout(saveNow, quietMilliseconds)
}

/** Somebody else has this place now. */
let isGivenUp = false

export function stopSaving(): void {
  isGivenUp = true
}

function saveNow(): void {
  if (timer === undefined || isGivenUp) return
  clearTimeout(timer)
  timer = undefined
  for (const [name, { store, persist }] of keptStores) if (persist) saved[name] = store.$state
  writeJson(storageKey, saved)
}

/** Nothing of the last user may show to the next one, nor open in their name. */
export function forgetLastUser(): void {
  resetStores(['login'])
  clearNotifications()
}

/**
 * Puts every module back to its beginnings, in memory and in storage, but for those named. What their user has left
 * beside them goes, too.
 */
export function resetStores(except: string[] = []): void {
  for (const [name, { store }] of keptStores) if (!except.includes(name)) store.$reset()
  // Modules that this visit has not used yet lie in storage only.
  saved = {}
  saveSoon()
  saveNow()
  for (const key of Object.values(localforageKeys.traces)) removeStored(key)
}
