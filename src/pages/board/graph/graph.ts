import type { FinishStatus } from '@/api/course'
import { nodeKinds, type MapNode, type NodeKind } from '@/store/board/mapNode'
import { placesAround, placesBeyond, type Place } from './places'

export type GrownNode = MapNode &
  Place & {
    /** Name of the node that it has grown out of; around the learner, their id. */
    parentId: string
    /** 1 around the learner, one more each time further out. */
    index: number
  }

export type MapLink = {
  source: string
  target: string
  index: number
  /** What the target is. Missing where that was there before the link. */
  disType?: NodeKind
}

export type MapGraph = {
  learnerId: string
  nodes: GrownNode[]
  links: MapLink[]
  /** The way from the learner to the selected node, which stands last. */
  parentIds: string[]
}

export const isContent = ({ disType }: { disType?: NodeKind }): boolean =>
  disType === nodeKinds.course || disType === nodeKinds.subject

export function graphAround(learnerId: string, ring: readonly MapNode[]): MapGraph {
  const places = placesAround(ring.length)
  const nodes = ring.map((node, at) => ({ ...node, ...places[at]!, parentId: learnerId, index: 1 }))
  return { learnerId, nodes, links: nodes.map(linkTo), parentIds: [] }
}

function linkTo({ parentId: source, name: target, index, disType }: GrownNode): MapLink {
  return { source, target, index, disType }
}

export function findNode({ nodes }: MapGraph, name: string): GrownNode | undefined {
  return nodes.find((node) => node.name === name)
}

export function selectedNode({ nodes, parentIds }: MapGraph): GrownNode | undefined {
  return nodes.find(({ name }) => name === parentIds[parentIds.length - 1])
}

export function isExpanded({ nodes, links }: MapGraph, name: string): boolean {
  return nodes.some(({ parentId }) => parentId === name) || links.some(({ source }) => source === name)
}

/** What grows deeper than the selected node goes: other branches, and its own. */
export function selected(graph: MapGraph, node: GrownNode): MapGraph {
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
export function grown(graph: MapGraph, parent: GrownNode, children: readonly MapNode[]): MapGraph {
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
  graph: MapGraph,
  progress: readonly { courseId: string; finishStatus: FinishStatus }[],
): MapGraph {
  const nodes = graph.nodes.map((node) => {
    const known = progress.find(({ courseId }) => courseId === node.name)
    return known ? { ...node, finishStatus: known.finishStatus } : node
  })
  return { ...graph, nodes }
}
