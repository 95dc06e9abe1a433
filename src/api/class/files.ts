import { request } from '@/commons/request'
import { listByIds } from '../inPortions'
import type { SectionType } from '../sectionTypes'
import { classPaths as paths } from './paths'

export type ClassFile = {
  /** Of the stored file. */
  attachmentId: string
  attachId?: string
  /** With its extension. */
  name: string
  /** What the class calls it. */
  attachName?: string
  attachType?: SectionType
}

export function getClassFiles(id: string): Promise<ClassFile[]> {
  return request.list(paths.classFiles(id), { id })
}

/** The extension of each file. */
export function getClassFilesType(attachmentIds: string[]): Promise<{ id: string; extention: string }[]> {
  return listByIds(paths.filesType, attachmentIds)
}

/** How the platform hands a file over. */
export type FileAccess = {
  extention: string
  path: string
  configId?: string
  /** Bytes. */
  size?: number
  /** 2: it could not be turned into a PDF. */
  translateFlag?: number
  /** Of the PDF made from it; with it the access can be asked for again. */
  translateId?: string
  /** Where the PDF is. */
  thumbPath?: string
}

export function getFileUrl(
  classId: string,
  file: Pick<ClassFile, 'attachId' | 'attachmentId'>,
  translateId?: string,
): Promise<FileAccess> {
  const { attachId, attachmentId } = file
  return request.record(paths.trainfileUrl, { businessType: 2, classId, attachId, attachmentId, translateId })
}

export type ClassPhoto = { attachmentId: string; path?: string; name?: string; createTime?: number }

export function getClassPhotoData(classId: string): Promise<ClassPhoto[]> {
  return request.list(paths.classPhotos, { classId })
}
