import { isAndroid } from '@/commons/env'
import { startPlugin } from '@/commons/plugin'
import { ownId } from '@/commons/root'
import { settings } from '@/commons/settings'

/** The states of a record: under way, waiting for its turn, complete. */
export const { doing, waiting, finish } = settings().dl

/** A file that is on the phone, or on its way there, so that it opens without a network. */
export type DownloadRecord = {
  /** Who asked for the file. */
  userId: string
  type: 'course' | 'knowledge' | 'subject'
  /** The user's id, directly followed by the id of the course, knowledge item or subject. */
  parentId: string
  /** Id of the section, the knowledge item's resource or the attachment. */
  childId: string
  childName: string
  /** Where the file is fetched from. Many such addresses end after some hours. */
  url: string
  /** The file itself, of a document its copy, and its mark: by these the platform tells a new address. */
  fileId?: string
  isCloud?: number
  extention: string
  /** Size of the whole file in bytes; 0: nobody knows before it has arrived. */
  total: number
  /** Bytes on the phone. */
  progress: number
  /** Byte at which the running or next transfer begins. */
  start: number
  status: typeof doing | typeof waiting | typeof finish
  resourceId: string
  /** Of a knowledge item: it comes from one of the firm's libraries. */
  isOfLibrary?: boolean
  /** Of a course section: the course's name and cover, and the section's place in it. */
  parentName?: string
  cover?: string
  index?: number
  /**
   * The file's name on the phone, where it isn't the last part of its address: that belongs to another file already, or
   * the address is a new one.
   */
  fileName?: string
  /** Second at which a film or sound was left without a network. */
  place?: number
}

/** What whoever asks for a download knows of it. */
export type NewDownload = Omit<
  DownloadRecord,
  'userId' | 'parentId' | 'progress' | 'start' | 'status' | 'fileName'
> & {
  /** Id of the course, knowledge item or subject that the file belongs to. */
  itemId: string
}

/** By key, in the order in which the downloads were asked for. */
export type DownloadList = Record<string, DownloadRecord>

/** The name under which the list holds a record. */
export function downloadKey({
  type,
  parentId,
  childId,
}: Pick<DownloadRecord, 'type' | 'parentId' | 'childId'>): string {
  return type + parentId + childId
}

/** The name of a download of the learner who is signed in. */
export function ownKey({ type, itemId, childId }: Pick<NewDownload, 'type' | 'itemId' | 'childId'>): string {
  return downloadKey({ type, childId, parentId: parentIdOf(ownId(), itemId) })
}

/** Some platforms number their people and items: two numbers would be added up. */
export function parentIdOf(userId: string, itemId: string): string {
  return `${userId}${itemId}`
}

export function itemIdOf({ userId, parentId }: Pick<DownloadRecord, 'userId' | 'parentId'>): string {
  return parentId.slice(String(userId).length)
}

export type FileOfOwner = {
  url: string
  /** The learner's id; for single files that nobody lists, `SIMPLA_DOWNLOAD_DIR` of the settings. */
  userId: string
  /** "img": the picture that the next start shows. */
  flag?: 'img'
  fileName?: string
}

/** Where the phone keeps a file. */
export function getDownloadPath({ url, userId, flag, fileName = fileNameOf(url) }: FileOfOwner): string {
  return `${getDownloadFolder(userId, flag)}/${fileName}`
}

export function getDownloadFolder(userId: string, flag?: 'img'): string {
  const { DOWNLOADDIR, START_IMGS } = settings().global
  const folder = flag === 'img' ? START_IMGS : DOWNLOADDIR
  return `${startPlugin('file_applicationStorageDirectory')}${folder}${isAndroid ? '/' : '_'}${userId}`
}

export function fileNameOf(url: string): string {
  const [address = ''] = url.split('?')
  const encodedName = address.slice(address.lastIndexOf('/') + 1)
  // Android is given encoded paths: a name that is encoded already would be encoded twice, and never be found.
  return isAndroid ? decoded(encodedName) : encodedName
}

function decoded(name: string): string {
  try {
    return decodeURI(name)
  } catch {
    return name
  }
}
