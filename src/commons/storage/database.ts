import Dexie, { type EntityTable, type Table } from 'dexie'

/** Times in whole seconds, as texts. */
export type OfflineKnowledgeRecord = {
  /** Id of the knowledge item. */
  id: string
  resourceId: string
  userId: string
  lessonLocation: string
  resourceTotalTime: string
  studyTime: string
}

/** What the app keeps on the phone beside the small texts of local storage. */
export const database = new Dexie('learner-client') as Dexie & {
  values: EntityTable<{ key: string; value: unknown }, 'key'>
  offks: Table<OfflineKnowledgeRecord, [userId: string, id: string]>
}

database.version(1).stores({ values: 'key' })
// Course records lie in local storage, where native pages read them: `offcs` is their older home and stays empty.
database.version(2).stores({ offcs: '[userId+id]', offks: '[userId+id]' })
