import { fetchFirmPicture } from '@/api/appConfig'
import { convertFileURL } from '@/commons/address/addresses'
import { simpleDownload } from '@/store/download/simpleDownload'
import { getDownloadPath } from '@/store/download/downloadRecord'
import { isAndroid } from '@/commons/env'
import { hasShell, startPlugin } from '@/commons/plugin'
import { writeText } from '@/commons/storage'

/** Keeps the firm's start picture ready for the next start of the app. */
export async function keepStartPicture(userId: string): Promise<void> {
  const path = await fetchFirmPicture('start')
  writeText('start_img', path && (await addressOnPhone(convertFileURL(path), userId)))
  startPlugin('storageSaveNativeCache')
}

async function addressOnPhone(url: string, userId: string): Promise<string> {
  const file = { url, userId, flag: 'img' } as const
  await simpleDownload(file)
  return isAndroid && hasShell() ? encodeURI(getDownloadPath(file)) : url
}
