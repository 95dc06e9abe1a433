import { defineStore } from 'pinia'
import {
  getBasicInfo,
  getCourseDetails,
  subordinateList,
  tagsEmit,
  type CourseStatistics,
} from '@/api/knowledgeMap'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { withExtras } from '@/commons/lists/withExtras'
import { categories, graphNode, nodeKinds, type Category, type GraphNode } from './graphNode'
import { firstPage, nothingKnown, orNull, relationsOf, type Details } from './nodeRelations'

type GraphState = Details & {
  /** The nodes around the learner. */
  initDataList: GraphNode[]
  contentTypeInfo?: CourseStatistics
  selectedName: string
  status: 'loading' | 'ready' | 'failed'
}

const rings = new LatestAnswer()
const selections = new LatestAnswer()

/** What belongs to the learner, and what belongs to the node that they have selected. */
export const useKnowledgeMapStore = defineStore('knowledgeMap', {
  state: (): GraphState => ({
    initDataList: [],
    contentTypeInfo: undefined,
    selectedName: '',
    status: 'ready',
    ...nothingKnown(),
  }),
  actions: {
    /** What can't be read leaves its nodes out, and what is slow joins in later. Rejects where nothing can be read. */
    async mapTemplateInit(memberId: string): Promise<void> {
      const isLatest = rings.ask()
      const join = (...nodes: (GraphNode | false)[]): void => {
        if (!isLatest()) return
        const all = [...this.initDataList, ...nodes.filter((node) => node !== false)]
        this.initDataList = all.sort((one, other) => placeInRing(one) - placeInRing(other))
      }
      this.initDataList = [nodeAround('content', '学习内容'), nodeAround('interested', '猜你感兴趣')]
      const parts = [
        getBasicInfo(memberId).then(({ majoyPosition, job }) =>
          join(
            !!majoyPosition?.id && nodeAround('post', majoyPosition.name, majoyPosition.id),
            !!job?.id && nodeAround('position', job.name, job.id),
          ),
        ),
        getCourseDetails().then((statistics) => void (this.contentTypeInfo = statistics)),
        subordinateList(firstPage).then(({ items }) =>
          join(!!items.length && nodeAround('subordinate', '下属')),
        ),
        tagsEmit().then((tags) => join(!!tags.length && nodeAround('tags', '群组'))),
      ]
      await withExtras(Promise.any(parts), ...parts)
    },

    /**
     * Reads what belongs to a node, and gives the nodes that grow out of it: none where that fails, and none to
     * somebody who has gone on to another node meanwhile. `grow` gets those that come late.
     */
    async selectNode(
      node: GraphNode,
      grow: (late: GraphNode[]) => void = () => undefined,
    ): Promise<GraphNode[]> {
      const isLatest = selections.ask()
      if (this.selectedName !== node.name) Object.assign(this, nothingKnown())
      this.selectedName = node.name
      this.status = 'loading'
      const { children, hasFailed, ...known } = await relationsOf(node, ({ children, ...late }) => {
        if (!isLatest()) return
        Object.assign(this, late)
        grow(children)
      })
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
        relationsOf(node, () => undefined),
        getCourseDetails().catch(orNull),
      ])
      if (!isLatest()) return
      if (!hasFailed) Object.assign(this, known)
      this.contentTypeInfo = statistics ?? this.contentTypeInfo
    },
  },
})

const ring: Category[] = [
  categories.content,
  categories.interested,
  categories.post,
  categories.position,
  categories.subordinate,
  categories.tags,
]
const placeInRing = ({ category }: GraphNode): number => ring.indexOf(category)

/** A node around the learner. Those that stand for all of a kind have no id but their name. */
function nodeAround(kind: keyof typeof categories, name = '', id = name): GraphNode {
  return graphNode({ id, name }, nodeKinds[kind], categories[kind])
}
