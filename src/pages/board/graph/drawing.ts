import type { CourseStatistics } from '@/api/knowledgeMap'
import type { GraphOption, GraphSeriesOption } from './library'
import { findNode, isContent, selectedNode, type GrownNode, type MapGraph, type MapLink } from './graph'
import { circleText, colors, mapGround, sizes, stateOf } from './look'
import { growsUp, type Place } from './places'

type NodeOption = Exclude<NonNullable<GraphSeriesOption['data']>[number], string | number | Date | unknown[]>
type LinkOption = NonNullable<GraphSeriesOption['links']>[number]

const cornerAt = 100_000

/** The graph as the charts' library draws it: each node at its place, `centre` in the middle of the chart. */
export function drawingOf(
  graph: MapGraph,
  { centre, picture, statistics }: { centre: Place; picture: string; statistics: CourseStatistics },
): GraphOption {
  const onWay = (name: string): boolean => graph.parentIds.includes(name)
  return {
    animationDuration: 500,
    animationEasing: 'cubicOut',
    animationDurationUpdate: 500,
    animationEasingUpdate: 'cubicOut',
    series: {
      type: 'graph',
      id: 'graph',
      layout: 'none',
      // Far away in two corners stands something that is never seen: else the library would stretch the graph.
      left: 'center',
      top: 'center',
      width: 2 * cornerAt,
      height: 2 * cornerAt,
      center: [centre.x, centre.y],
      roam: 'move',
      nodeScaleRatio: 0,
      // The library's types don't know it, the library does.
      emphasis: { disabled: true } as object,
      data: [
        { id: '', x: 0, y: 0, symbol: `image://${picture}`, symbolSize: sizes.learner },
        ...graph.nodes.map((node) => nodeOption(node, onWay(node.name), statistics)),
        ...[-cornerAt, cornerAt].map((at) => ({ id: `corner ${at}`, x: at, y: at, symbolSize: 0 })),
      ],
      links: graph.links.map((link) => linkOption(link, graph, onWay(link.target))),
    },
  }
}

function nodeOption(node: GrownNode, isOnWay: boolean, statistics: CourseStatistics): NodeOption {
  const { name: id, x, y, category, index } = node
  const place = { id, x, y }
  const { color, name, tint, deep } = colors[category]
  if (isContent(node)) {
    const state = stateOf(node)
    return {
      ...place,
      symbol: 'circle',
      symbolSize: sizes.dot,
      itemStyle: { color },
      label: {
        show: true,
        // Away from the link.
        position: growsUp(node) ? 'top' : 'bottom',
        // A thumb needs more room than the name.
        backgroundColor: 'transparent',
        padding: [10, 0],
        distance: -5,
        formatter: () => `{name|${plain(node.showName)}}${state && `{state|${state}}`}`,
        rich: {
          name: {
            color: isOnWay ? '#fff' : name,
            backgroundColor: isOnWay ? deep : tint,
            fontSize: 10,
            padding: 8,
            borderRadius: 25,
          },
          state: { color: name, backgroundColor: mapGround, fontSize: 10, padding: [2, 0, 2, 6] },
        },
      },
    }
  }
  const isRing = index === 1
  return {
    ...place,
    symbol: 'circle',
    symbolSize: isRing ? sizes.ring : isOnWay ? sizes.selectedCircle : sizes.circle,
    itemStyle: {
      color: glowing(deep, color),
      borderWidth: isRing ? 5 : 2,
      borderColor: isOnWay ? '#fff' : isRing ? tint : color,
    },
    label: {
      show: true,
      position: 'inside',
      color: '#fff',
      fontSize: 12,
      lineHeight: 16,
      formatter: () => plain(circleText(node, isRing ? statistics : undefined)),
    },
  }
}

/** Dark in the middle, where the words stand. */
function glowing(deep: string, color: string): object {
  const colorStops = [
    { offset: 0.6, color: deep },
    { offset: 1, color },
  ]
  return { type: 'radial', x: 0.5, y: 0.5, r: 0.5, colorStops }
}

function linkOption(
  { source, target, index, disType }: MapLink,
  graph: MapGraph,
  isOnWay: boolean,
): LinkOption {
  const end = findNode(graph, target)!
  const start = findNode(graph, source)
  const { color } = colors[end.category]
  const width = isOnWay ? 2.8 : disType === undefined || isContent({ disType }) ? 0.9 : 1.4
  // Older links step back behind those of the selected node.
  const isNear = isOnWay || index === 1 || source === selectedNode(graph)?.name
  return {
    source: index === 1 ? '' : source,
    target,
    lineStyle: {
      color,
      opacity: isNear ? 1 : 0.35,
      width,
      curveness: start && stemCurve(start, end),
      ...(isOnWay && { shadowBlur: 20, shadowColor: color }),
    },
  }
}

/** It leaves its node upright, as a stem does. */
function stemCurve(start: Place, end: Place): number {
  const rise = end.y - start.y
  return rise ? Math.max(-0.3, Math.min(0.3, (start.x - end.x) / rise / 3)) : 0
}

/** The library reads these signs as its own. */
function plain(name: string): string {
  const signs: Record<string, string> = { '{': '｛', '|': '｜', '}': '｝' }
  return name.replace(/[{|}]/g, (sign) => signs[sign]!)
}
