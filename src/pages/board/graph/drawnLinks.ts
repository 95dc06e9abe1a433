import { isCourseOrPath } from '@/store/board/graphNode'
import { findNode, selectedNode, type Graph, type GraphLink } from './graph'
import { colors } from './look'
import type { Place } from './places'

/** A link as it is drawn, from a node to one that has grown out of it. */
export type DrawnLink = {
  id: string
  path: string
  color: string
  width: number
  /** It leads to the selected node. */
  isOnWay: boolean
  /** Older ones step back behind those of the selected node. */
  isBehind: boolean
}

const learner: Place = { x: 0, y: 0 }

export function drawnLinksOf(graph: Graph): DrawnLink[] {
  const selected = selectedNode(graph)?.name
  return graph.links.map((link) => {
    const { source, target, index } = link
    const end = findNode(graph, target)!
    const isOnWay = graph.parentIds.includes(target) && end.parentId === source
    return {
      id: `${source} ${target}`,
      path: index === 1 ? `M0 0L${end.x} ${end.y}` : bent(findNode(graph, source) ?? learner, end),
      color: colors[end.category].color,
      width: isOnWay ? 2.8 : widthOf(link),
      isOnWay,
      isBehind: !isOnWay && index > 1 && source !== selected,
    }
  })
}

const widthOf = ({ disType }: GraphLink): number =>
  disType === undefined || isCourseOrPath({ disType }) ? 0.9 : 1.4

/** It leaves its node upright, as a stem does. */
function bent(start: Place, end: Place): string {
  const middle = (start.y + end.y) / 2
  return `M${start.x} ${start.y}C${start.x} ${middle} ${end.x} ${middle} ${end.x} ${end.y}`
}
