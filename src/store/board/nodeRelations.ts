import {
  courseLecturers,
  interestedContent,
  lecturerCourses,
  lecturerLevel,
  myCourseList,
  positionDetails,
  postRelatedCourse,
  postRelatedInfo,
  relatedTopic,
  subordinateList,
  subStudySituation,
  tagRelated,
  tagsEmit,
  type ContentItem,
  type Lecturer,
  type PageParams,
  type PostInfo,
  type StudySituation,
  type Subordinate,
} from '@/api/knowledgeMap'
import type { Page } from '@/commons/lists/usePagedList'
import { inAMoment } from '@/commons/lists/withExtras'
import { contentNode, cut, graphNode, nodeKinds, type GraphNode, type NodeKind } from './graphNode'

/** What is known of the selected node. Each kind fills what it has. */
export type Details = {
  /** The first page, or all. */
  contentList: ContentItem[]
  contentCount?: number
  lectuerTypeInfo: { id?: string; lectureLevelName?: string }
  /** Missing until they could be read. */
  courseTypeInfo?: Lecturer[]
  tagsTypeList: GraphNode[]
  subordinateTypeList: Subordinate[]
  subordinateCount?: number
  subordinateTypeInfo: StudySituation
  postTypeInfo: Partial<PostInfo>
  positionTypeInfo: Partial<PostInfo>
}

export const nothingKnown = (): Details => ({
  contentList: [],
  contentCount: 0,
  lectuerTypeInfo: {},
  courseTypeInfo: undefined,
  tagsTypeList: [],
  subordinateTypeList: [],
  subordinateCount: 0,
  subordinateTypeInfo: {},
  postTypeInfo: {},
  positionTypeInfo: {},
})

export const listPageSize = 7
export const firstPage: PageParams = { page: 1, pageSize: listPageSize }

type Relations = Partial<Details> & {
  children: GraphNode[]
  /** What the sheet lists couldn't be read. All else stands. */
  hasFailed?: boolean
}
type JoinIn = (late: Relations) => void

/** What belongs to a node. What can't be read is missing, and never an exception; `joinIn` hears what comes late. */
export async function relationsOf(node: GraphNode, joinIn: JoinIn): Promise<Relations> {
  try {
    return await relations[node.disType](node, joinIn)
  } catch (failure) {
    console.error(failure)
    return { children: [], hasFailed: true }
  }
}

export function orNull(failure: unknown): null {
  console.error(failure)
  return null
}

const relations: Record<NodeKind, (node: GraphNode, joinIn: JoinIn) => Promise<Relations>> = {
  [nodeKinds.content]: (node) => withContent(node, myCourseList(firstPage)),

  [nodeKinds.tags]: async ({ category }) => {
    const tagsTypeList = (await tagsEmit()).map((tag) => graphNode(tag, nodeKinds.group, category))
    return { children: tagsTypeList.slice(0, 5), tagsTypeList }
  },

  [nodeKinds.subordinate]: async ({ category }) => {
    const { items, recordCount } = await subordinateList(firstPage)
    const children = items.map(({ memberId: id, memberName: name }) =>
      graphNode({ id, name }, nodeKinds.person, category),
    )
    return { children, subordinateTypeList: items, subordinateCount: recordCount }
  },

  [nodeKinds.person]: async ({ name }) => ({
    children: [],
    subordinateTypeInfo: await subStudySituation(name),
  }),

  [nodeKinds.course]: (node, joinIn) => {
    const related = relatedTopic(node.name, firstPage).catch(orNull)
    return withExtra(withContent(node, related), lecturersOf(node), joinIn)
  },

  [nodeKinds.subject]: (node) => withContent(node, relatedTopic(node.name, firstPage)),

  [nodeKinds.interested]: (node) => withContent(node, interestedContent().then(wholeList)),

  [nodeKinds.post]: async (node) => {
    const postTypeInfo = await postRelatedInfo(node.name)
    const posts = postTypeInfo.devPositions.map((post) => graphNode(post, nodeKinds.post, node.category, 8))
    const content = await withRequired(node, postTypeInfo)
    return { ...content, children: [...posts, ...content.children], postTypeInfo }
  },

  [nodeKinds.position]: async (node) => {
    const positionTypeInfo = await positionDetails(node.name)
    return { ...(await withRequired(node, positionTypeInfo)), positionTypeInfo }
  },

  [nodeKinds.group]: async (node) => withRequired(node, await tagRelated(node.name)),

  [nodeKinds.lectuer]: (node, joinIn) => {
    const courses = lecturerCourses(node.name, firstPage).catch(orNull)
    return withExtra(withContent(node, courses), levelOf(node), joinIn)
  },
}

/** The list waits for no extra, which joins it once it is there. */
async function withExtra(
  content: Promise<Relations>,
  extra: Promise<Relations>,
  joinIn: JoinIn,
): Promise<Relations> {
  const asked = extra.catch(orNull)
  const found = await content
  const inTime = await inAMoment(asked)
  if (inTime === undefined) void asked.then((late) => late && joinIn(late))
  return { ...found, ...inTime, children: [...(inTime?.children ?? []), ...found.children] }
}

async function lecturersOf({ name: courseId, category }: GraphNode): Promise<Relations> {
  const courseTypeInfo = await courseLecturers(courseId)
  const people = courseTypeInfo.map(({ lecturerId: id, lecturerName: name, lecturerType }) => ({
    ...graphNode({ id, name }, nodeKinds.lectuer, category),
    lecturerType,
  }))
  return { children: people.slice(0, 3), courseTypeInfo }
}

/** Not every lecturer has one. */
async function levelOf({ name, lecturerType }: GraphNode): Promise<Relations> {
  const level = await lecturerLevel(name, lecturerType)
  const lectureLevelName = cut(level?.lectureLevel?.name ?? '', 8)
  return { children: [], lectuerTypeInfo: { id: level?.id, lectureLevelName } }
}

async function withContent(
  { category }: GraphNode,
  asked: Promise<Page<ContentItem> | null>,
): Promise<Relations> {
  const page = await asked
  const { items: contentList, recordCount: contentCount } = page ?? wholeList([])
  const children = contentList.slice(0, listPageSize).map((item) => contentNode(item, category))
  return { children, contentList, contentCount, hasFailed: !page }
}

function wholeList(items: ContentItem[]): Page<ContentItem> {
  return { items, recordCount: items.length }
}

function withRequired(node: GraphNode, { studyConfigs }: PostInfo): Promise<Relations> {
  return withContent(node, postRelatedCourse(studyConfigs).then(wholeList, orNull))
}
