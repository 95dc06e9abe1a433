import { forceLink, forceManyBody, forceSimulation, type SimulationNodeDatum } from 'd3-force'
import type { MapNode } from '@/store/board/mapNode'
import { roomOf, type Room } from './look'

/** Seen from the learner, in px of a screen of 375. */
export type Place = { x: number; y: number }

/** From a node to those that grow out of it. */
const linkLength = 150
const repulsion = 800

/** The graph grows up and down, never wider than the screen: whoever walks through it loses nothing at its sides. */
const halfWidth = 375 / 2 - 8
const gap = 12

/** A ring, beginning at the top. */
export function placesAround(count: number): Place[] {
  return Array.from({ length: count }, (_, at) => {
    const angle = (2 * Math.PI * at) / count
    return { x: linkLength * Math.sin(angle), y: -linkLength * Math.cos(angle) }
  })
}

type Body = SimulationNodeDatum & Place & { room: Room }

/**
 * Children grow away from the learner, into the free space behind everything that stands there. Forces spread them, and
 * then each goes as near as it can without lying on another: names stay readable.
 */
export function placesBeyond(
  parent: MapNode & Place,
  children: readonly MapNode[],
  standing: readonly (MapNode & Place)[],
): Place[] {
  const isUp = parent.y <= 0
  // Counted away from the learner, whichever side that is.
  const away = ({ y }: Place): number => (isUp ? -y : y)
  const nearest = Math.max(
    ...standing.map((node) => away(node) + (isUp ? roomOf(node).above : roomOf(node).below)),
  )

  const bodies = children.map((child, at): Body => {
    const side = at % 2 ? 1 : -1
    return { x: parent.x / 2 + side * (20 + 10 * at), y: nearest + 30 * (at + 1), room: roomOf(child) }
  })
  const root = { fx: parent.x, fy: away(parent), x: parent.x, y: away(parent) }
  const stayWithin = (): void => {
    for (const body of bodies) {
      const most = Math.max(0, halfWidth - body.room.aside)
      body.x = Math.min(most, Math.max(-most, body.x))
      body.y = Math.max(nearest, body.y)
    }
  }
  forceSimulation<SimulationNodeDatum>([root, ...bodies])
    .force('repulsion', forceManyBody().strength(-repulsion))
    .force('links', forceLink(bodies.map((body) => ({ source: root, target: body }))).distance(linkLength))
    .force('bed', stayWithin)
    .stop()
    .tick(300)
  stayWithin()

  const settled: Body[] = []
  for (const body of [...bodies].sort((one, other) => one.y - other.y)) {
    const near = isUp ? body.room.below : body.room.above
    body.y = nearest + gap + near
    for (let other = blocker(body, settled, isUp); other; other = blocker(body, settled, isUp))
      body.y = other.y + (isUp ? other.room.above : other.room.below) + gap + near
    settled.push(body)
  }
  return bodies.map(({ x, y }) => ({ x, y: isUp ? -y : y }))
}

function blocker(body: Body, settled: readonly Body[], isUp: boolean): Body | undefined {
  const near = ({ y, room }: Body): number => y - (isUp ? room.below : room.above)
  const far = ({ y, room }: Body): number => y + (isUp ? room.above : room.below)
  return settled.find(
    (other) =>
      Math.abs(other.x - body.x) < other.room.aside + body.room.aside + gap / 2 &&
      near(body) < far(other) + gap - 0.01 &&
      far(body) > near(other) - gap + 0.01,
  )
}
