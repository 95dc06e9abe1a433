import { fetchFile } from '@/api/files'
import { getResourceUrl } from '@/commons/address/addresses'
import { isPicture } from '@/components/picture/fileKinds'
import type { NewDownload } from './downloadRecord'

export type FileToKeep = Pick<NewDownload, 'url' | 'fileId' | 'isCloud' | 'extention' | 'total'>

/** Where a file can be had, and how large it is. `isCloud` is a course section's own mark. */
export async function fileToKeep(id: string, isCloud?: number): Promise<FileToKeep> {
  return placeOf(id, await fetchFile(id, isCloud), isCloud)
}

/**
 * Like `fileToKeep`, for a document in the form that phones can show: of all but pictures, the platform keeps a PDF
 * copy. That has its own ending, or that of the file which people know.
 */
export async function documentToKeep(id: string, ending: 'own' | 'known' = 'own'): Promise<FileToKeep> {
  const file = await fetchFile(id)
  if (file.extention.toLowerCase() === 'pdf' || isPicture(file.extention)) return placeOf(id, file)
  if (!file.translateId) throw new Error(`The platform has no copy of ${id} that a phone can show.`)
  const copy = await fileToKeep(file.translateId)
  return ending === 'own' ? copy : { ...copy, extention: file.extention }
}

function placeOf(
  fileId: string,
  { configId, path, extention, size = 0 }: Awaited<ReturnType<typeof fetchFile>>,
  isCloud?: number,
): FileToKeep {
  return { fileId, isCloud, url: getResourceUrl(configId, 'viewUrl', path, isCloud), extention, total: size }
}
