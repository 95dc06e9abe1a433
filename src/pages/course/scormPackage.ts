import { fetchFile } from '@/api/files'
import { fetchScormTree, startScorm, type ScormItem, type Section } from '@/api/course'
import { getResourceUrl } from '@/commons/address/addresses'
import { ownId } from '@/commons/root'

/** A package of lessons that the platform's own pages play and record. */
export type ScormPackage = {
  fileId: string
  /** Path of the unpacked files, and the server that holds them. */
  path: string
  configId: string
  sectionId: string
  courseId: string
  items: ScormNode[]
  /** Its pages have no log to report to. */
  isPreview?: boolean
}

/** An item without children is a lesson; the others open and close in the catalogue. */
export type ScormNode = ScormItem & { children: ScormNode[]; open?: boolean }

export async function fetchScormPackage(section: Section): Promise<ScormPackage> {
  const { id: sectionId, courseId = '', attachmentId: fileId = '' } = section
  const [{ path, configId }, items] = await Promise.all([fetchFile(fileId), fetchScormTree(fileId)])
  if (!items.length) throw new Error(`The package of section ${sectionId} is empty`)
  const folder = path.replace(/\.[^.]*$/, '')
  return { fileId, path: folder, configId, sectionId, courseId, items: treeOf(items) }
}

/** The first item stands at the top, and so do all that have the same parent. */
function treeOf(items: ScormItem[]): ScormNode[] {
  const below = (parentId: string): ScormNode[] =>
    items
      .filter((item) => String(item.parentId) === String(parentId))
      .map((item) => ({ ...item, children: below(item.id) }))
  return below(items[0]!.parentId)
}

export function firstLesson([first]: ScormNode[]): ScormNode | undefined {
  return first?.children.length ? firstLesson(first.children) : first
}

/**
 * Tells the platform that the lesson begins, unless somebody only looks, and gives the address of the page that plays
 * it.
 */
export async function startLesson(scorm: ScormPackage, lesson: ScormNode): Promise<string> {
  const { configId, courseId, sectionId, fileId, path, isPreview } = scorm
  const log = isPreview ? undefined : await startScorm({ sectionId, courseId, scormId: lesson.id })
  const player = lesson.scormtype === 'sco' ? 'scorm_api.jsp' : 'url_api.jsp'
  const files = getResourceUrl(configId, 'courseScormFileUrl')
  // The platform's pages take these as they stand, not encoded.
  const query = [
    `scoUrl=${files}${path}/${lesson.href ?? ''}`,
    `companyId=${log?.id ?? ''}`,
    `courseId=${courseId}`,
    `scormId=${fileId}`,
    `scormItemId=${lesson.id}`,
    `userId=${ownId()}`,
  ]
  return `${getResourceUrl(configId, 'courseScormWebUrl')}${player}?${query.join('&')}`
}
