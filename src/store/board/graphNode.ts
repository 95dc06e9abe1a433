import type { ContentItem } from '@/api/knowledgeMap'

/** What a node of the knowledge graph stands for. */
export const nodeKinds = {
  lectuer: 0,
  /** The learner's courses, all those whom they lead ...: the nodes around the learner. */
  content: 1,
  tags: 2,
  subordinate: 3,
  person: 4,
  course: 5,
  subject: 6,
  interested: 7,
  /** The learner's post; further out, one that they may grow into. */
  post: 8,
  /** The learner's job. */
  position: 9,
  /** Other than a course or a path, a group has members. */
  group: 10,
} as const
export type NodeKind = (typeof nodeKinds)[keyof typeof nodeKinds]

export const isCourseOrPath = ({ disType }: { disType?: NodeKind }): boolean =>
  disType === nodeKinds.course || disType === nodeKinds.subject

/** Whatever grows out of a node around the learner has its colours. */
export const categories = {
  content: 0,
  subordinate: 1,
  post: 2,
  position: 3,
  tags: 4,
  interested: 5,
} as const
export type Category = (typeof categories)[keyof typeof categories]

export type GraphNode = {
  /** Tells it from all others: the id of what it stands for, or what a node around the learner is called in Chinese. */
  name: string
  originalName: string
  /** As much of the name as the graph has room for. */
  showName: string
  category: Category
  disType: NodeKind
  lecturerType?: number
} & Pick<ContentItem, 'isRequired' | 'finishStatus'>

/** People's and posts' names stand in a circle, those of courses below a dot. */
const mostSigns: Partial<Record<NodeKind, number>> = { [nodeKinds.lectuer]: 8 }

export function graphNode(
  { id, name }: { id: string; name?: string | null },
  disType: NodeKind,
  category: Category,
  most = mostSigns[disType] ?? 10,
): GraphNode {
  const originalName = name ?? ''
  return { name: id, originalName, showName: cut(originalName, most), category, disType }
}

/** To so many Chinese signs. Letters take half their room: a name of ten would be none. */
export function cut(text: string, most: number): string {
  const signs = [...text]
  let room = most
  const end = signs.findIndex((sign) => (room -= isWide(sign) ? 1 : 0.5) < 0)
  return end < 0 ? text : `${signs.slice(0, end).join('').trimEnd()}...`
}

export const isWide = (sign: string): boolean => sign > '\u2e80'

/** 0 or none is a course, whatever else a learning path. */
export const isPath = ({ businessType }: Pick<ContentItem, 'businessType'>): boolean => !!businessType

export function contentNode(item: ContentItem, category: Category): GraphNode {
  const { courseId: id, courseName: name, isRequired, finishStatus } = item
  const disType = isPath(item) ? nodeKinds.subject : nodeKinds.course
  return { ...graphNode({ id, name }, disType, category), isRequired, finishStatus }
}
