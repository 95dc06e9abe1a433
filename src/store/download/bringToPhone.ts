import { watch } from 'vue'
import { Setback } from '@/commons/failure'
import { commonsStrings } from '@/commons/i18n'
import { queue, useDownloadStore } from './download'
import { finish, ownKey, type NewDownload } from './downloadRecord'
import type { FileToKeep } from './fileToKeep'
import { phoneIsFull } from './phoneSpace'
import { untilNetworkStands } from './untilNetworkStands'
import { whileItArrives } from './whileItArrives'

/**
 * The path of a file from the download list, for a learner who waits to open it. What isn't on the phone is listed and
 * fetched first, or goes on where it stopped. `findFile` tells where it can be had.
 */
export async function bringToPhone(
  wanted: Omit<NewDownload, keyof FileToKeep>,
  findFile: () => Promise<FileToKeep>,
  pay?: () => Promise<unknown>,
): Promise<string> {
  const store = useDownloadStore()
  const key = ownKey(wanted)
  const path = await store.findFile(key)
  if (path) return path

  const isComing = store.downloadListInfo[key]
    ? (await store.resumeDownload(key)) !== 'declined'
    : await store.startDownload({ ...wanted, ...(await findFile()) }, { pay })
  if (!isComing) throw new Setback()
  queue.hurry(key)
  await whileItArrives(() => store.downloadListInfo[key] ?? { progress: 0, total: 0 }, arrivalOf(key))
  return (await store.findFile(key)) ?? Promise.reject(new Setback(commonsStrings.settingsdownloadFail))
}

/** Ends when the transfer does, whoever ended it. */
function arrivalOf(key: string): Promise<void> {
  const store = useDownloadStore()
  return new Promise((resolve, reject) => {
    const stop = watch(
      () => {
        const record = store.downloadListInfo[key]
        return record?.status === finish ? 'here' : record ? store.halted[key] : 'deleted'
      },
      async (news) => {
        if (!news) return
        if (news === 'lost') {
          await untilNetworkStands()
          // After a tunnel, the list has gone on with it by itself.
          if (store.halted[key] !== 'lost') return
        }
        // It may be known at once.
        queueMicrotask(() => stop())
        if (news === 'here') resolve()
        else if (news === 'full') reject(phoneIsFull())
        else reject(new Setback(['failed', 'lost'].includes(news) ? commonsStrings.settingsdownloadFail : ''))
      },
      { immediate: true },
    )
  })
}
