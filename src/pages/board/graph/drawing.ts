import type { CourseStatistics } from '@/api/knowledgeMap'
import type { GraphOption, GraphSeriesOption } from './library'
import { isContent, type GrownNode, type MapGraph, type MapLink } from './graph'
import { circleText, colors, sizes, stateOf } from './look'
import type { Place } from './places'

type NodeOption = Exclude<NonNullable<GraphSeriesOption['data']>[number], string | number | Date | unknown[]>
type LinkOption = NonNullable<GraphSeriesOption['links']>[number]

export const cornerAt = 100_000

/** The graph as the charts' library draws it: each node at its place, `centre` in the middle of the chart. */
export function drawingOf(
  graph: MapGraph,
  { centre, picture, statistics }: { centre: Place; picture: string; statistics: CourseStatistics },
): GraphOption {
  const onWay = (name: string): boolean => graph.parentIds.includes(name)
  return {
    animationDuration: 500,
    animationDurationUpdate: 500,
    animationEasingUpdate: 'quinticInOut',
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
  const { color, tint } = colors[category]
  if (isContent(node)) {
    const state = stateOf(node)
    return {
      ...place,
      symbol: 'circle',
      symbolSize: sizes.dot,
      itemStyle: { color },
      label: {
        show: true,
        position: 'bottom',
        formatter: () => `{name|${plain(node.showName)}}${state && `{state|${state}}`}`,
        rich: {
          name: {
            color: isOnWay ? '#fff' : color,
            backgroundColor: isOnWay ? color : tint,
            fontSize: 10,
            padding: 8,
            borderRadius: 25,
          },
          state: { color, fontSize: 10, padding: [0, 0, 0, 6] },
        },
      },
    }
  }
  const isRing = index === 1
  return {
    ...place,
    symbol: 'circle',
    symbolSize: isRing ? sizes.ring : isOnWay ? sizes.selectedCircle : sizes.circle,
    itemStyle: isRing
      ? { color, borderWidth: 5, borderColor: isOnWay ? '#fff' : tint }
      : { color, borderWidth: isOnWay ? 3 : 0, borderColor: '#fff' },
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

function linkOption(
  { source, target, index, disType }: MapLink,
  graph: MapGraph,
  isOnWay: boolean,
): LinkOption {
  const { color } = colors[graph.nodes.find(({ name }) => name === target)!.category]
  const width = isOnWay ? 2.8 : isContent({ disType }) ? 0.9 : 1.4
  return {
    source: index === 1 ? '' : source,
    target,
    lineStyle: { color, opacity: 1, width, ...(isOnWay && { shadowBlur: 20, shadowColor: color }) },
  }
}

/** The library reads these signs as its own. */
function plain(name: string): string {
  const signs: Record<string, string> = { '{': '｛', '|': '｜', '}': '｝' }
  return name.replace(/[{|}]/g, (sign) => signs[sign]!)
}
