import { isAndroid } from '@/commons/env'
import { Setback } from '@/commons/failure'
import { byte2Cover } from '@/commons/filters'
import { hasShell, startPlugin, type PluginAction } from '@/commons/plugin'
import { defineTexts } from '@/commons/texts'
import { getDownloadFolder } from './downloadRecord'
import { folderSize } from './phoneFiles'

const texts = defineTexts({
  zh: { isFull: '手机空间不足，请清理后再下载' },
  en: { isFull: 'The phone is full. Please make room and download it again.' },
})

export const phoneIsFull = (): Setback => new Setback(texts.isFull)

/** As the learner reads it. */
export type PhoneSpace = { downloads: string; free: string; /** Per cent. */ filled: number }

/** Android gives each as a number with its unit, for example "12.3GB". */
type AndroidSpace = { sdUsefulSize: string; sdUsedSize: string; downloadSize: string }

/** Rejects where the phone doesn't tell. */
export async function readPhoneSpace(userId: string): Promise<PhoneSpace> {
  if (isAndroid) {
    const { sdUsefulSize, sdUsedSize, downloadSize } = await askAndroid()
    const free = Number.parseFloat(sdUsefulSize)
    const used = Number.parseFloat(sdUsedSize)
    return { downloads: downloadSize, free: sdUsefulSize, filled: (used / (free + used)) * 100 }
  }
  const [free, downloads] = await Promise.all([
    ask<number>('iosGetFreeSize').catch(unknown),
    folderSize(getDownloadFolder(userId)).catch(unknown),
  ])
  if (free === undefined && downloads === undefined) throw new Error('The phone doesn’t tell.')
  const text = (bytes?: number): string => (bytes === undefined ? '–' : byte2Cover(bytes))
  // How much others take of the phone isn't told.
  const filled = free === undefined || !downloads ? 0 : (downloads / (free + downloads)) * 100
  return { downloads: text(downloads), free: text(free), filled }
}

function unknown(reason: unknown): undefined {
  console.warn(reason)
}

/** Free bytes on the phone; a phone that doesn't tell has room. */
export async function freeBytes(): Promise<number> {
  try {
    return isAndroid ? bytesOf((await askAndroid()).sdUsefulSize) : await ask<number>('iosGetFreeSize')
  } catch (reason) {
    console.warn('The phone doesn’t tell its free space.', reason)
    return Infinity
  }
}

const units = ['B', 'K', 'M', 'G', 'T']

/** Without a unit nobody knows how much it is. */
function bytesOf(size: string): number {
  const [, amount, unit = ''] = /^([\d.]+)\s*([BKMGT])/i.exec(size) ?? []
  return amount ? Number(amount) * 1024 ** units.indexOf(unit.toUpperCase()) : Infinity
}

async function askAndroid(): Promise<AndroidSpace> {
  return JSON.parse(await ask<string>('androidGetSDSize')) as AndroidSpace
}

const longestWaitMilliseconds = 2000

function ask<Answer>(action: PluginAction): Promise<Answer> {
  return new Promise((done, failed) => {
    if (!hasShell()) return failed(new Error('There is no phone.'))
    setTimeout(() => failed(new Error('There was no answer.')), longestWaitMilliseconds)
    startPlugin(action, { params: [], done, failed })
  })
}
