/*
 * Decides what the sheet's button says and does for a selected node, and opens the entries of the
 * sheet's list. Choosing an action opens nothing yet: the work waits in its open function until
 * that is called. Paths from the graph and from the list both end in openSubject, but a node must
 * first ask for details that a list item already carries.
 */
import { subjectRelatedInfo, type ContentItem } from '@/api/knowledgeMap'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { isPath, nodeKinds } from '@/store/board/graphNode'
import { openItem } from '@/store/openItem'
import { openSubject } from '@/store/path/openSubject'
import type { PlacedNode } from './graph'
import { knowledgeMapStrings } from '../i18n/graph'

/** The sheet's button: what it says, and where it leads. */
type NodeAction = { text: string; open: () => Promise<unknown> }

/** Some kinds lead nowhere. `hasContent`: there are courses or paths behind the node. */
export function nodeAction(
  { disType, name: id, index }: PlacedNode,
  hasContent: boolean,
): NodeAction | undefined {
  const { study, more, look } = knowledgeMapStrings
  // There is no default, so a kind without a case gives undefined, which means no button.
  switch (disType) {
    case nodeKinds.content:
      return hasContent ? { text: study, open: () => openScreen('profile-mytasks') } : undefined
    case nodeKinds.position:
    case nodeKinds.group:
      return { text: more, open: () => openScreen('profile-mytasks') }
    case nodeKinds.subordinate:
      return { text: more, open: () => openScreen('profile-mySubordinate') }
    case nodeKinds.course:
      return { text: look, open: () => openItem({ kind: 'course', id }) }
    case nodeKinds.subject:
      return { text: look, open: () => openPath(id) }
    case nodeKinds.post:
      // The index is the distance from the learner. In the ring the screen needs no id; at 2 the
      // node's name goes along as positionId.
      if (index === 1) return { text: more, open: () => openScreen('profileJob') }
      // Posts further out have no screen.
      if (index > 2) return undefined
      return { text: more, open: () => openScreen('profileProgress', { positionId: id }) }
  }
}

async function openPath(id: string): Promise<void> {
  // A node holds only its id, while openSubject also takes the type and address. Only the first
  // entry of the answer is used, and if that is empty nothing opens.
  const [path] = await askHere(() => subjectRelatedInfo(id))
  if (path) await openSubject({ id, subjectType: path.subjectType ?? undefined, url: path.url })
}

/** A course or path in the sheet's list. */
export function openContent(item: ContentItem): Promise<unknown> {
  // The item's courseId serves as the id for paths as well as courses.
  const { courseId: id, subjectType, subjectUrl: url } = item
  return isPath(item)
    ? openSubject({ id, subjectType: subjectType ?? undefined, url })
    : openItem({ kind: 'course', id })
}
