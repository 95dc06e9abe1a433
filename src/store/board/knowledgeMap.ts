import { defineStore } from 'pinia'
import {
  courseLecturers,
  getBasicInfo,
  getCourseDetails,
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
  type CourseStatistics,
  type Lecturer,
  type Subordinate,
  type PageParams,
  type PostInfo,
  type StudySituation,
} from '@/api/knowledgeMap'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import type { Page } from '@/commons/lists/usePagedList'
import {
  categories,
  contentNode,
  cut,
  graphNode,
  nodeKinds,
  type GraphNode,
  type NodeKind,
} from './graphNode'

/** What is known of the selected node. Each kind fills what it has. */
type Details = {
  /** The first page, or all. */
  contentList: ContentItem[]
  contentCount: number
  lectuerTypeInfo: { id?: string; lectureLevelName?: string }
  courseTypeInfo: Lecturer[]
  tagsTypeList: GraphNode[]
  subordinateTypeList: Subordinate[]
  subordinateCount: number
  subordinateTypeInfo: StudySituation
  postTypeInfo: Partial<PostInfo>
  positionTypeInfo: Partial<PostInfo>
}

type GraphState = Details & {
  /** The nodes around the learner. */
  initDataList: GraphNode[]
  contentTypeInfo: CourseStatistics
  selectedName: string
  status: 'loading' | 'ready' | 'failed'
}

const nothingKnown = (): Details => ({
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
const firstPage: PageParams = { page: 1, pageSize: listPageSize }

const selections = new LatestAnswer()

/** What belongs to the learner, and what belongs to the node that they have selected. */
export const useKnowledgeMapStore = defineStore('knowledgeMap', {
  state: (): GraphState => ({
    initDataList: [],
    contentTypeInfo: {},
    selectedName: '',
    status: 'ready',
    ...nothingKnown(),
  }),
  actions: {
    /** What can't be read leaves its nodes out. Rejects where nothing can. */
    async mapTemplateInit(memberId: string): Promise<void> {
      const [basicInfo, statistics, subordinates, tags] = await Promise.allSettled([
        getBasicInfo(memberId),
        getCourseDetails(),
        subordinateList(firstPage),
        tagsEmit(),
      ])
      const answers = [basicInfo, statistics, subordinates, tags]
      const failures = answers.flatMap((answer) => (answer.status === 'rejected' ? [answer.reason] : []))
      if (failures.length === answers.length) throw failures[0]
      for (const failure of failures) console.error(failure)

      const { majoyPosition, job } = valueOf(basicInfo) ?? {}
      const own = (
        record: { id?: string; name?: string } | null | undefined,
        kind: 'post' | 'position',
      ): GraphNode[] => {
        const { id, name = '' } = record ?? {}
        return id ? [graphNode({ id, name }, nodeKinds[kind], categories[kind])] : []
      }
      this.initDataList = [
        wholeKind('学习内容', 'content'),
        wholeKind('猜你感兴趣', 'interested'),
        ...own(majoyPosition, 'post'),
        ...own(job, 'position'),
        ...(valueOf(subordinates)?.items.length ? [wholeKind('下属', 'subordinate')] : []),
        ...(valueOf(tags)?.length ? [wholeKind('群组', 'tags')] : []),
      ]
      this.contentTypeInfo = valueOf(statistics) ?? {}
    },

    /**
     * Reads what belongs to a node, and gives the nodes that grow out of it: none where that fails, and none to
     * somebody who has gone on to another node meanwhile.
     */
    async selectNode(node: GraphNode): Promise<GraphNode[]> {
      const isLatest = selections.ask()
      if (this.selectedName !== node.name) Object.assign(this, nothingKnown())
      this.selectedName = node.name
      this.status = 'loading'
      const { children, hasFailed, ...known } = await relationsOf(node)
      if (!isLatest()) return []
      Object.assign(this, known)
      this.status = hasFailed ? 'failed' : 'ready'
      return children
    },

    /** Reads the selected node again behind the scenes, for somebody who comes back: what fails changes nothing. */
    async readAgain(node: GraphNode): Promise<void> {
      if (this.status !== 'ready') return
      const isLatest = selections.ask()
      const [{ children: _, hasFailed, ...known }, statistics] = await Promise.all([
        relationsOf(node),
        getCourseDetails().catch(orNull),
      ])
      if (!isLatest()) return
      if (!hasFailed) Object.assign(this, known)
      this.contentTypeInfo = statistics ?? this.contentTypeInfo
    },
  },
})

function valueOf<Value>(answer: PromiseSettledResult<Value>): Value | undefined {
  return answer.status === 'fulfilled' ? answer.value : undefined
}

function wholeKind(name: string, kind: 'content' | 'interested' | 'subordinate' | 'tags'): GraphNode {
  return graphNode({ id: name, name }, nodeKinds[kind], categories[kind])
}

/* What belongs to a node, by its kind */

type Relations = Partial<Details> & { children: GraphNode[]; hasFailed?: boolean }

async function relationsOf(node: GraphNode): Promise<Relations> {
  try {
    return await relations[node.disType](node)
  } catch (failure) {
    console.error(failure)
    return { children: [], hasFailed: true }
  }
}

/** For what is read in two parts: one that fails leaves the other standing. */
function orNull(failure: unknown): null {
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
