import { fetchFile, getDownEncodeAuthAction } from '@/api/files'
import { getKnowledgeInfo, knowledgeTypes, type Knowledge } from '@/api/knowledge'
import { getApplyWaresInfo } from '@/api/library'
import { firmRule } from '@/commons/firmRule'
import { inAMoment } from '@/commons/lists/withExtras'
import { readJson } from '@/commons/storage'
import { isPicture } from '@/components/picture/fileKinds'
import { useStudyStore } from '@/store/course/study'
import { useDownloadStore } from '@/store/download/download'
import { listedKnowledge } from '@/store/download/downloadKnowledge'
import { ownKey } from '@/store/download/downloadRecord'
import { fileToKeep } from '@/store/download/fileToKeep'
import { addressAt } from '@/store/download/phoneFiles'

const { mp4, mp3, excel, epub, other, zip } = knowledgeTypes

/** How an item is shown. */
export type KnowledgeView =
  | { as: 'document' }
  /** The platform has made a page from it. */
  | { as: 'page'; address: string }
  | { as: 'film' | 'sound'; src: string; size: number }
  | { as: 'picture'; src: string }
  /** The phone's own reader opens it: an e-book, or the copy of a document that lies on the phone. */
  | { as: 'reader'; copy?: string }
  /** Lessons on a screen of their own. */
  | { as: 'package' }
  /** The platform hasn't unpacked it. */
  | { as: 'unknown' }

export type ShownKnowledge = { item: Knowledge; view: KnowledgeView }

/** Items of the firm's libraries are kept apart from those that colleagues share. */
export async function readKnowledge(id: string, isOfLibrary?: boolean): Promise<ShownKnowledge> {
  const mark = firmRule('PREVENT_SCREENSHOT_CONFIG', { anew: true })
  void useStudyStore().chooseVideo({ anew: true }).catch(console.warn)
  const item = await (isOfLibrary ? getApplyWaresInfo(id) : getKnowledgeInfo(id))
  const view = await viewOf(item)
  // The firm's mark must lie over a document from the first moment: the one that the phone has will do.
  await (readJson('COURSE_WATERMAKING') ? inAMoment(mark) : mark)
  return { item, view }
}

async function viewOf(item: Knowledge): Promise<KnowledgeView> {
  const { id, name, resourceId } = item
  const type = isBook(item) ? epub : Number(item.type)
  if (type === epub) return { as: 'reader' }
  if (type === zip) {
    return { as: (await fetchFile(resourceId)).translateFlag === 1 ? 'package' : 'unknown' }
  }
  const copy = await useDownloadStore().findFile(ownKey(listedKnowledge(item)))
  if (type === mp4 || type === mp3) {
    const as = type === mp4 ? 'film' : 'sound'
    // Films on the phone play in its own player.
    if (copy) return { as, src: as === 'film' ? copy : await addressAt(copy), size: 0 }
    const { url, total } = await fileToKeep(resourceId)
    return { as, src: url, size: total }
  }
  if (type === other) {
    // Photos are no type of their own.
    const { url, extention } = await fileToKeep(resourceId)
    if (isPicture(extention)) return { as: 'picture', src: copy ? await addressAt(copy) : url }
  }
  if (copy) return { as: 'reader', copy }
  if (type === excel) {
    const asked = getDownEncodeAuthAction({
      id: resourceId,
      title: name,
      knowledgeId: id,
      isKnowledge: true,
      fromZS: true,
    })
    // Whoever can't have its page can read it as a document.
    const page = await asked.catch(console.warn)
    if (page?.url) return { as: 'page', address: page.url }
  }
  return { as: 'document' }
}

/** Some e-books are listed as another kind. */
function isBook({ type, fileType }: Knowledge): boolean {
  return Number(type) === epub || fileType === 'epub'
}
