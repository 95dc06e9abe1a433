import { fetchFile, fetchFileViewer } from '@/api/files'
import { getKnowledgeInfo, knowledgeTypes, type Knowledge } from '@/api/knowledge'
import { getResourceUrl } from '@/commons/addresses'
import { useHomeStore } from '@/store/home/home'

const { mp4, mp3, excel, epub, zip } = knowledgeTypes

/** How an item is shown. */
export type KnowledgeView =
  | { as: 'document' }
  /** The platform has made a page from it. */
  | { as: 'page'; address: string }
  | { as: 'film' | 'sound'; src: string; size: number }
  /** The phone's own reader opens it. */
  | { as: 'book' }
  /** Lessons on a screen of their own. */
  | { as: 'package' }
  /** The platform hasn't unpacked it. */
  | { as: 'unknown' }

export type ShownKnowledge = { item: Knowledge; view: KnowledgeView }

export async function readKnowledge(id: string): Promise<ShownKnowledge> {
  // The firm's mark must lie over a document from the first moment.
  const rules = useHomeStore().promptlyConfig(['preventConfig', 'chooseVideo'])
  const item = await getKnowledgeInfo(id)
  const [view] = await Promise.all([viewOf(item), rules])
  return { item, view }
}

async function viewOf(item: Knowledge): Promise<KnowledgeView> {
  const { id, name, resourceId } = item
  const type = isBook(item) ? epub : Number(item.type)
  if (type === epub) return { as: 'book' }
  if (type === zip)
    return (await fetchFile(resourceId)).translateFlag === 1 ? { as: 'package' } : { as: 'unknown' }
  if (type === mp4 || type === mp3) {
    const { configId, path, size } = await fetchFile(resourceId)
    return { as: type === mp4 ? 'film' : 'sound', src: getResourceUrl(configId, 'viewUrl', path), size }
  }
  if (type === excel) {
    const { url } = await fetchFileViewer({ id: resourceId, title: name, knowledgeId: id, isKnowledge: true })
    if (url) return { as: 'page', address: url }
  }
  return { as: 'document' }
}

/** Some e-books are listed as another kind. */
export function isBook({ type, fileType }: Knowledge): boolean {
  return Number(type) === epub || fileType === 'epub'
}
