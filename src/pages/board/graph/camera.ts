import type { MapNode } from '@/store/board/mapNode'
import { roomOf } from './look'
import { growsUp, type Place } from './places'

/** The chart's height in px of a screen of 375, and how much of it the sheet hides. */
export type Sight = { height: number; hidden: number }

type Stretch = { top: number; bottom: number }
const margin = 16

export function stretchOf(nodes: readonly (MapNode & Place)[]): Stretch {
  const ends = nodes.flatMap((node) => {
    const { near, far } = roomOf(node)
    return growsUp(node) ? [node.y - far, node.y + near] : [node.y - near, node.y + far]
  })
  return { top: Math.min(...ends) - margin, bottom: Math.max(...ends) + margin }
}

export function fits({ top, bottom }: Stretch, { height, hidden }: Sight): boolean {
  return bottom - top <= height - hidden
}

/**
 * What stands in the middle of the chart when this stretch is seen above the sheet. The graph slides no further than it
 * must, and has the middle of the screen for itself.
 */
export function centreFor({ top, bottom }: Stretch, { height, hidden }: Sight, present: Place): Place {
  const [highest, lowest] = [bottom + hidden - height / 2, top + height / 2]
  return {
    x: 0,
    y: highest > lowest ? (highest + lowest) / 2 : Math.min(lowest, Math.max(highest, present.y)),
  }
}
