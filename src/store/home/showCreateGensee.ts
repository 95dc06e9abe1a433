import { fetchIsLecturer } from '@/api/liveGrants'
import { useSysStore } from '../system/sys'

/** Whether the live tab offers to create a broadcast. Without an answer it does as before. */
export async function showCreateGensee(): Promise<void> {
  try {
    await useSysStore().getShowCreateGenseeRule(await fetchIsLecturer())
  } catch (failure) {
    console.warn(String(failure))
  }
}
