import { getFileUrl } from '@/api/class/files'
import type { Courseware } from '@/api/class/tasks'
import { getResourceUrl } from '@/commons/address/addresses'
import { openScreen } from '@/commons/navigation/screens'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { hasShell } from '@/commons/plugin'
import { settings } from '@/commons/settings'
import { showToast } from '@/commons/toast'
import { simpleDownload } from '../download/simpleDownload'
import { fileNameOf, getDownloadPath } from '../download/downloadRecord'
import { openFileView } from '../openFileView'
import { fileTexts as texts } from './fileTexts'

/** Pictures, sounds and films, as `LookWorkFile` knows them. */
const looks: Partial<Record<string, number>> = { jpg: 2, jpeg: 2, png: 2, mp3: 3, mp4: 4 }

export function endingOf(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1).toLowerCase()
}

/** What can be looked at over the screen. A phone plays sounds and films from its own files. */
export function lookOf({ name }: Courseware): number | undefined {
  const look = looks[endingOf(name)]
  return look === 2 || !hasShell() ? look : undefined
}

/** Opens what needs a screen of its own. */
export async function openCourseware(classId: string, file: Courseware): Promise<void> {
  const { attachmentId: id, name, attachName: title = name } = file
  const ending = endingOf(name)
  const isWanted = stillWanted()
  if (['zip', 'rar'].includes(ending)) return showToast(texts.notSupported)
  if (['xls', 'xlsx'].includes(ending) && (await openFileView({ id, title, fromZS: true }))) return
  if (hasShell()) await openOnPhone(classId, file, isWanted)
  else if (ending === 'epub') showToast(texts.notSupported)
  else await openScreen('pdfPreview', {}, { query: { id, name: title } })
}

/** The phone fetches the file, or the PDF that the platform has made from it, and shows it from there. */
async function openOnPhone(classId: string, file: Courseware, isWanted: () => boolean): Promise<void> {
  const ending = endingOf(file.name)
  const isReadable = ['mp3', 'mp4', 'pdf', 'epub'].includes(ending)
  const original = await getFileUrl(classId, file)
  if (!isReadable && original.translateFlag === 2) return showToast(texts.getFileFailed)
  const { configId, path, thumbPath, size } = isReadable
    ? original
    : await getFileUrl(classId, file, original.translateId)
  if (!isWanted()) return
  const wanted = {
    url: getResourceUrl(configId, 'viewUrl', isReadable ? path : thumbPath),
    userId: settings().global.SIMPLA_DOWNLOAD_DIR,
    fileName: `${file.attachmentId}_${fileNameOf(isReadable ? path : (thumbPath ?? ''))}`,
    size,
  }
  await simpleDownload(wanted)
  if (!isWanted()) return
  await openScreen('profile-offline', {
    url: getDownloadPath(wanted),
    id: file.attachId || file.attachmentId,
    type: 'none',
    resType: isReadable ? ending : 'pdf',
    noTimeFlag: true,
    name: file.attachName ?? file.name,
  })
}
