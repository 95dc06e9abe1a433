import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'
import { uploadPaths } from './uploadPaths'

export { uploadPaths }

const root = 'api/v1/course-study'

const paths = {
  file: (id: string) => `${root}/file/safe/${inPath(id)}`,
  videoFiles: (id: string) => `${root}/file/info-app/${inPath(id)}`,
  files: 'api/v1/human/file/find-by-ids',
  fileViewer: 'api/v1/human/file/down-encode-auth',
}

/**
 * What somebody has handed in, to a task or a competition: 0 archive, 1 document, 2 picture, 3 sound, 4 and 6 film, 5
 * e-book.
 */
export type WorkFileType = 0 | 1 | 2 | 3 | 4 | 5 | 6

export type CourseFile = {
  path: string
  /** Server that holds the file. */
  configId: string
  /** Bytes; not of every file. */
  size?: number
  contentType: string
  extention: string
  /** The copy that can be read everywhere, of an office document. */
  translateId?: string
  /** 1: a web package that the platform has unpacked. */
  translateFlag?: number
}

/** `isCloud` is the section's own mark. */
export async function fetchFile(id: string, isCloud?: number): Promise<CourseFile> {
  const file = await request.record<CourseFile>(paths.file(id), { isCloud })
  // Not every record names the ending. The path has it, too.
  return { ...file, extention: file.extention || (/^[^?]*\.(\w+)(\?|$)/.exec(file.path)?.[1] ?? '') }
}

export type VideoFile = {
  /** 0 the video itself, 4 its sound alone, others are further definitions. */
  def: number
  name: string
  path: string
  size: number
}

export function fetchVideoFiles(id: string, isCloud?: number): Promise<VideoFile[]> {
  return request.list(paths.videoFiles(id), { isCloud })
}

/** A file that the platform has taken in: its address is the platform's root, "/" and the path. */
export type UploadedFile = {
  id: string
  path: string
  /** Photos have a small picture, too. */
  thumbnailPath?: string
  /** The small picture is a file of its own. */
  thumbnailId?: string
  size: number
  /** Not every upload tells it. */
  fileName?: string
}

export type UploadOptions = {
  signal?: AbortSignal
  /**
   * Hears what part has left the phone, from 0 to 1. Whoever hears it also ends an upload that stands still: one that
   * moves has the time it needs.
   */
  progress?: (part: number) => void
}

export async function uploadFile(
  file: File,
  path: string,
  { signal, progress }: UploadOptions = {},
): Promise<UploadedFile> {
  const form = new FormData()
  // Some web views leave the name out by themselves.
  form.append('file', file, file.name)
  const [uploaded] = await promised(
    request.post<UploadedFile[]>(path, form, {
      signal,
      onUpload: progress,
      ...(progress && { timeout: 0 }),
      // Phones don't tell that the network has taken an upload with it. A film would have to begin anew.
      isReading: path === uploadPaths.uploadPhoto,
    }),
  )
  if (!uploaded) throw new Error('The upload was answered without a file.')
  return uploaded
}

export type FileSize = { id: string; /** Bytes. */ size: number }

export async function getFileArr(ids: string[]): Promise<FileSize[]> {
  if (!ids.length) return []
  return (await request.post<FileSize[]>(paths.files, { ids: ids.join() }, { isReading: true })) ?? []
}

export type ViewableFile = {
  id: string
  title?: string
  knowledgeId?: string
  isKnowledge?: boolean
  /** The page is shown in the app, whatever the file is. */
  fromZS?: boolean
}

/** Where a file can be read in the browser; empty when the app shows it itself. */
export async function getDownEncodeAuthAction(file: ViewableFile): Promise<{ url?: string }> {
  return (await request.get<{ url?: string }>(paths.fileViewer, file)) ?? {}
}
