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
import { contentNode, cut, graphNode, nodeKinds, type GraphNode, type NodeKind } from './graphNode'

/** What is known of the selected node. Each kind fills what it has. */
export type Details = {
  /** The first page, or all. */
  contentList: ContentItem[]
  contentCount?: number
  lectuerTypeInfo: { id?: string; lectureLevelName?: string }
  courseTypeInfo: Lecturer[]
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
  courseTypeInfo: [],
  tagsTypeList: [],
  subordinateTypeList: [],
  subordinateCount: 0,
  subordinateTypeInfo: {},
  postTypeInfo: {},
  positionTypeInfo: {},
})

export const listPageSize = 7
export const firstPage: PageParams = { page: 1, pageSize: listPageSize }

type Relations = Partial<Details> & { children: GraphNode[]; hasFailed?: boolean }

/** What belongs to a node. What can't be read is missing, and never an exception. */
export async function relationsOf(node: GraphNode): Promise<Relations> {
  try {
    return await relations[node.disType](node)
  } catch (failure) {
    console.error(failure)
    return { children: [], hasFailed: true }
  }
}

/** For what is read in two parts: one that fails leaves the other standing. */
export function orNull(failure: unknown): null {
  console.error(failure)
  return null
}

const relations: Record<NodeKind, (node: GraphNode) => Promise<Relations>> = {
  [nodeKinds.content]: async (node) => withContent(node, await myCourseList(firstPage)),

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

  [nodeKinds.course]: async (node) => {
    const [lecturers, related] = await Promise.all([
      courseLecturers(node.name).catch(orNull),
      relatedTopic(node.name, firstPage).catch(orNull),
    ])
    const people = (lecturers ?? []).map(({ lecturerId: id, lecturerName: name, lecturerType }) => ({
      ...graphNode({ id, name }, nodeKinds.lectuer, node.category),
      lecturerType,
    }))
    const content = withContent(node, related)
    return {
      ...content,
      children: [...people.slice(0, 3), ...content.children],
      courseTypeInfo: lecturers ?? [],
      hasFailed: !lecturers || !related,
    }
  },

  [nodeKinds.subject]: async (node) => withContent(node, await relatedTopic(node.name, firstPage)),

  [nodeKinds.interested]: async (node) => withContent(node, wholeList(await interestedContent())),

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

  [nodeKinds.lectuer]: async (node) => {
    const [courses, level] = await Promise.all([
      lecturerCourses(node.name, firstPage).catch(orNull),
      // Not every lecturer has one.
      lecturerLevel(node.name, node.lecturerType).catch(orNull),
    ])
    const lectureLevelName = cut(level?.lectureLevel?.name ?? '', 8)
    return {
      ...withContent(node, courses),
      lectuerTypeInfo: { id: level?.id, lectureLevelName },
      hasFailed: !courses,
    }
  },
}

function withContent({ category }: GraphNode, page: Page<ContentItem> | null): Relations {
  const { items: contentList, recordCount: contentCount } = page ?? wholeList([])
  const children = contentList.slice(0, listPageSize).map((item) => contentNode(item, category))
  return { children, contentList, contentCount }
}

function wholeList(items: ContentItem[]): Page<ContentItem> {
  return { items, recordCount: items.length }
}

async function withRequired(node: GraphNode, { studyConfigs }: PostInfo): Promise<Relations> {
  const courses = await postRelatedCourse(studyConfigs).catch(orNull)
  return { ...withContent(node, courses && wholeList(courses)), hasFailed: !courses }
}
