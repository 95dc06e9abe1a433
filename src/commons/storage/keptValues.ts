import type { database } from './database'

type Table = (typeof database)['values']

/** Values too large for local storage, kept by key. The database loads with the first use. */
const table = async (): Promise<Table> => (await import('./database')).database.values

export async function keptValue<T>(key: string): Promise<T | undefined> {
  return (await (await table()).get(key))?.value as T | undefined
}

export async function keepValue(key: string, value: unknown): Promise<void> {
  // Reactive records can't be stored: a plain copy can.
  await (await table()).put({ key, value: JSON.parse(JSON.stringify(value)) })
}

export async function removeKept(key: string): Promise<void> {
  await (await table()).delete(key)
}
