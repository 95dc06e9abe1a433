import type { MapNode } from '@/store/board/mapNode'
import { roomOf } from './look'
import type { Place } from './places'

/** The chart's height in px of a screen of 375, and how much of it the sheet hides. */
export type Sight = { height: number; hidden: number }

type Stretch = { top: number; bottom: number }
const margin = 16

export function stretchOf(nodes: readonly (MapNode & Place)[]): Stretch {
  return {
    top: Math.min(...nodes.map((node) => node.y - roomOf(node).above)) - margin,
    bottom: Math.max(...nodes.map((node) => node.y + roomOf(node).below)) + margin,
  }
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
