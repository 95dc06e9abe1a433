/*
 * Leads from a graph node, or from a content item, to what it stands for. The node's `disType`
 * picks the way in `openNode`, `isPath` in `openContent`, and courses and subjects end in the same
 * two openers. A subject node brings only its id, so its type and address are fetched first; a
 * content item already carries both.
 */
import { subjectRelatedInfo, type ContentItem } from '@/api/knowledgeMap'
import { openScreen } from '@/commons/navigation'
import { isPath, nodeKinds } from '@/store/board/graphNode'
import { openItem } from '@/store/openItem'
import { openSubject } from '@/store/path/openSubject'
import type { PlacedNode } from './graph'

/** Where the sheet's button leads, by the kind of its node. */
export async function openNode({ disType, name: id, index }: PlacedNode): Promise<unknown> {
  switch (disType) {
    case nodeKinds.content:
    case nodeKinds.position:
    case nodeKinds.group:
      return openScreen('profile-mytasks')
    case nodeKinds.subordinate:
      return openScreen('profile-mySubordinate')
    case nodeKinds.course:
      return openItem({ kind: 'course', id })
    case nodeKinds.subject: {
      // Only the first answer counts. Where the list is empty, `path` is undefined and nothing
      // opens.
      const [path] = await subjectRelatedInfo(id)
      return path && openSubject({ id, subjectType: path.subjectType ?? undefined, url: path.url })
    }
    case nodeKinds.post:
      return index === 1 ? openScreen('profileJob') : openScreen('profileProgress', { positionId: id })
  }
}

export function openContent(item: ContentItem): Promise<unknown> {
  const { courseId: id, subjectType, subjectUrl: url } = item
  return isPath(item)
    ? openSubject({ id, subjectType: subjectType ?? undefined, url })
    : openItem({ kind: 'course', id })
}
