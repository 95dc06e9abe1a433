import Dexie, { type EntityTable } from 'dexie'

/** What the app keeps on the phone beside the small texts of local storage. */
export const database = new Dexie('learner-client') as Dexie & {
  values: EntityTable<{ key: string; value: unknown }, 'key'>
}

database.version(1).stores({ values: 'key' })
