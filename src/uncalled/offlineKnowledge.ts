import type { OfflineKnowledgeRecord } from '@/commons/storage/database'

/** What a learner studied of a knowledge item without a network. The database loads with the first use. */
const table = async () => (await import('@/commons/storage/database')).database.offks

type Key = { id: string }
type Change = Key &
  Partial<Pick<OfflineKnowledgeRecord, 'lessonLocation' | 'resourceTotalTime' | 'studyTime'>>

export async function selectOffksInfo(
  { id }: Key,
  userId: string,
): Promise<OfflineKnowledgeRecord | undefined> {
  return (await table()).get([userId, id])
}

/** Begins the record of an item; one that exists goes on. */
export async function insertOffksInfo(
  { id, resourceId, lessonLocation = '0', resourceTotalTime = '0' }: Change & { resourceId: string },
  userId: string,
): Promise<void> {
  if (await selectOffksInfo({ id }, userId)) return
  await (await table()).put({ id, resourceId, userId, lessonLocation, resourceTotalTime, studyTime: '0' })
}

/** Sets position, length and study time anew. */
export async function updateOffksInfo(
  { id, lessonLocation = '0', resourceTotalTime = '0', studyTime = '0' }: Change,
  userId: string,
): Promise<void> {
  await (await table()).update([userId, id], { lessonLocation, resourceTotalTime, studyTime })
}

export async function deleteOffksInfo({ id }: Key, userId: string): Promise<void> {
  await (await table()).delete([userId, id])
}
