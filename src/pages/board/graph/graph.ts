import type { FinishStatus } from '@/api/course'
import type { GraphNode, NodeKind } from '@/store/board/graphNode'
import { placeAmong, placesAround, placesBeyond, type Place } from './places'

export type PlacedNode = GraphNode &
  Place & {
    /** Name of the node that it has grown out of; around the learner, their id. */
    parentId: string
    /** 1 around the learner, one more each time further out. */
    index: number
  }

export type GraphLink = {
  source: string
  target: string
  index: number
  /** What the target is. Missing where that was there before the link. */
  disType?: NodeKind
}

export type Graph = {
  learnerId: string
  nodes: PlacedNode[]
  links: GraphLink[]
  /** The way from the learner to the selected node, which stands last. */
  parentIds: string[]
}

export function graphAround(learnerId: string, ring: readonly GraphNode[]): Graph {
  const places = placesAround(ring.length)
  const nodes = ring.map((node, at) => ({ ...node, ...places[at]!, parentId: learnerId, index: 1 }))
  return { learnerId, nodes, links: nodes.map(linkTo), parentIds: [] }
}

/** What comes late finds its place in the ring, and nothing that stands moves. */
export function joined(graph: Graph, ring: readonly GraphNode[]): Graph {
  const late = ring.filter(({ name }) => !findNode(graph, name))
  return late.reduce(({ nodes, links, ...rest }, added) => {
    const place = placeAmong(nodes.filter(({ index }) => index === 1))
    const node = { ...added, ...place, parentId: graph.learnerId, index: 1 }
    return { ...rest, nodes: [...nodes, node], links: [...links, linkTo(node)] }
  }, graph)
}

function linkTo({ parentId: source, name: target, index, disType }: PlacedNode): GraphLink {
  return { source, target, index, disType }
}

export function findNode({ nodes }: Graph, name: string): PlacedNode | undefined {
  return nodes.find((node) => node.name === name)
}

export function selectedNode({ nodes, parentIds }: Graph): PlacedNode | undefined {
  return nodes.find(({ name }) => name === parentIds[parentIds.length - 1])
}

export function isExpanded({ nodes, links }: Graph, name: string): boolean {
  return nodes.some(({ parentId }) => parentId === name) || links.some(({ source }) => source === name)
}

/** What grows deeper than the selected node goes: other branches, and its own. */
export function selected(graph: Graph, node: PlacedNode): Graph {
  const way = graph.parentIds.filter((name) => findNode(graph, name)!.index < node.index)
  const isOnWay = ({ index }: { index: number }): boolean => index <= node.index
  return {
    ...graph,
    nodes: graph.nodes.filter(isOnWay),
    links: graph.links.filter(isOnWay),
    parentIds: [...(way.includes(node.parentId) ? way : []), node.name],
  }
}

/** Nothing that stands moves. Whatever is there already gets a link in place of a second node. */
export function grown(graph: Graph, parent: PlacedNode, children: readonly GraphNode[]): Graph {
  // What could be read only in part before is asked for as a whole.
  const isLinked = (name: string): boolean =>
    graph.links.some(({ source, target }) => source === parent.name && target === name)
  const others = children.filter(
    ({ name }) => name !== graph.learnerId && !graph.parentIds.includes(name) && !isLinked(name),
  )
  const known = others.filter(({ name }) => findNode(graph, name))
  const fresh = others.filter(({ name }) => !findNode(graph, name))
  const index = parent.index + 1
  const places = placesBeyond(parent, fresh, graph.nodes)
  const nodes = fresh.map((node, at) => ({ ...node, ...places[at]!, parentId: parent.name, index }))
  return {
    ...graph,
    nodes: [...graph.nodes, ...nodes],
    links: [
      ...graph.links,
      ...nodes.map(linkTo),
      ...known.map(({ name }) => ({ source: parent.name, target: name, index })),
    ],
  }
}

/** How far the learner is with what is there may have changed. */
export function renewed(
  graph: Graph,
  progress: readonly { courseId: string; finishStatus: FinishStatus }[],
): Graph {
  const nodes = graph.nodes.map((node) => {
    const known = progress.find(({ courseId }) => courseId === node.name)
    return known ? { ...node, finishStatus: known.finishStatus } : node
  })
  return { ...graph, nodes }
}
