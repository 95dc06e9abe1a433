import { ref, type Ref } from 'vue'
import { queue } from './download'
import { getDownloadPath, type FileOfOwner } from './downloadRecord'
import { entryAt, isConnectionLost, removeAt, sizeOf, transfer } from './phoneFiles'
import { freeBytes, phoneIsFull } from './phoneSpace'
import { whileItArrives } from './whileItArrives'
import { isAndroid } from '@/commons/env'
import { Setback } from '@/commons/failure'
import { hasShell } from '@/commons/plugin'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'

const texts = defineTexts({
  zh: { failed: '下载失败', busy: '有文件正在下载，请稍后再试' },
  en: {
    failed: 'The download failed.',
    busy: 'Another file is being downloaded. Please try again in a moment.',
  },
})

type SingleFile = FileOfOwner & {
  /** Bytes of the whole file, where they are known. */
  size?: number
}

/**
 * Brings one file to the phone, outside the download list, and answers the address at which it opens there.
 * What an earlier try left is completed. Without a native shell the file opens from where it lies.
 * The learner sees how far it is and reads of a failure; the next start's picture comes quietly.
 */
export async function simpleDownload(file: SingleFile): Promise<string> {
  if (!hasShell()) return file.url
  if (file.flag === 'img') return fetchToPhone(file)

  const progress = ref(0)
  const part = () => ({ progress: progress.value, total: file.size ?? 0 })
  try {
    return await whileItArrives(part, fetchToPhone(file, progress))
  } catch (failure) {
    showToast(failure instanceof Setback ? failure.message : texts.failed)
    throw failure
  }
}

async function fetchToPhone({ size = 0, ...file }: SingleFile, progress?: Ref<number>): Promise<string> {
  const path = getDownloadPath(file)
  let entry = await entryAt(path)
  const sizeHere = entry ? await sizeOf(entry) : 0
  // How large the start picture is, nobody ever tells.
  const isWhole = file.flag === 'img' || (size > 0 && sizeHere === size)
  if (!entry || !isWhole) {
    // A longer file is another one, and of one that nobody has measured, nobody knows what is missing.
    const start = sizeHere < size ? sizeHere : 0
    if (size && (await freeBytes()) < size - start) throw phoneIsFull()
    if (queue.isBusy) throw new Setback(texts.busy)
    const { ended } = transfer(file.url, path, start, ({ loaded }) => {
      if (progress) progress.value = start + loaded
    })
    try {
      entry = await ended
      if (size && (await sizeOf(entry)) !== size) throw new Error(`Not the ${size} bytes of ${file.url}.`)
    } catch (failure) {
      const canGoOn = size && isConnectionLost(failure)
      if (!canGoOn) await removeAt(path)
      throw failure
    } finally {
      queue.goOn()
    }
  }
  return isAndroid ? entry.localURL : path
}
