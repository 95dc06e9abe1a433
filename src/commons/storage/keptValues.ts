import type { database } from './database'

type Table = (typeof database)['values']

/** Values too large for local storage, kept by key. The database loads with the first use. */
const table = async (): Promise<Table> => (await import('./database')).database.values

export async function keptValue<T>(key: string): Promise<T | undefined> {
  return (await (await table()).get(key))?.value as T | undefined
}

export async function keepValue(key: string, value: unknown): Promise<void> {
  await (await table()).put({ key, value: plain(value) })
}

/** Reads and writes in one step: of two windows that change a value at the same moment, neither undoes the other. */
export async function changeKept<T>(key: string, change: (value: T | undefined) => T): Promise<void> {
  const values = await table()
  await values.db.transaction('rw', values, async () => {
    const kept = (await values.get(key))?.value as T | undefined
    await values.put({ key, value: plain(change(kept)) })
  })
}

export async function removeKept(key: string): Promise<void> {
  await (await table()).delete(key)
}

/** Reactive records can't be stored: a plain copy can. */
const plain = (value: unknown): unknown => JSON.parse(JSON.stringify(value))
