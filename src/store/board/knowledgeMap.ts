import { defineStore } from 'pinia'
import {
  getBasicInfo,
  getCourseDetails,
  subordinateList,
  tagsEmit,
  type CourseStatistics,
} from '@/api/knowledgeMap'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { categories, graphNode, nodeKinds, type GraphNode } from './graphNode'
import { firstPage, nothingKnown, orNull, relationsOf, type Details } from './nodeRelations'

type GraphState = Details & {
  /** The nodes around the learner. */
  initDataList: GraphNode[]
  contentTypeInfo: CourseStatistics
  selectedName: string
  status: 'loading' | 'ready' | 'failed'
}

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
      this.initDataList = [
        nodeAround('content', '学习内容'),
        nodeAround('interested', '猜你感兴趣'),
        ...(majoyPosition?.id ? [nodeAround('post', majoyPosition.name, majoyPosition.id)] : []),
        ...(job?.id ? [nodeAround('position', job.name, job.id)] : []),
        ...(valueOf(subordinates)?.items.length ? [nodeAround('subordinate', '下属')] : []),
        ...(valueOf(tags)?.length ? [nodeAround('tags', '群组')] : []),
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

/** A node around the learner. Those that stand for all of a kind have no id but their name. */
function nodeAround(kind: keyof typeof categories, name = '', id = name): GraphNode {
  return graphNode({ id, name }, nodeKinds[kind], categories[kind])
}
