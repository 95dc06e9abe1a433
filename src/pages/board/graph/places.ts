import { forceLink, forceManyBody, forceSimulation, forceX, forceY, type SimulationNodeDatum } from 'd3-force'
import type { GraphNode } from '@/store/board/graphNode'
import { roomOf, type Room } from './look'

/** Seen from the learner, in px of a screen of 375. */
export type Place = { x: number; y: number }

/** From a node to those that grow out of it. */
const linkLength = 150
const repulsion = 800

/** The graph grows up and down, never wider than the screen: whoever walks through it loses nothing at its sides. */
const halfWidth = 375 / 2 - 8
const gap = 12

/** Above the learner the graph grows upwards, below them downwards. */
export const growsUp = ({ y }: Place): boolean => y < 0

/** From the upper to the lower end of these nodes, with some air around them. */
export function stretchOf(nodes: readonly (GraphNode & Place)[]): { top: number; bottom: number } {
  const air = 16
  const ends = nodes.flatMap((node) => {
    const { near, far } = roomOf(node)
    return growsUp(node) ? [node.y - far, node.y + near] : [node.y - near, node.y + far]
  })
  return { top: Math.min(...ends) - air, bottom: Math.max(...ends) + air }
}

/** A ring, beginning at the top. */
export function placesAround(count: number): Place[] {
  return Array.from({ length: count }, (_, at) => {
    const angle = (2 * Math.PI * at) / count
    return { x: linkLength * Math.sin(angle), y: -linkLength * Math.cos(angle) }
  })
}

/** In that ring, where there is most room. */
export function placeAmong(standing: readonly Place[]): Place {
  const whole = 2 * Math.PI
  const angles = standing.map(({ x, y }) => (Math.atan2(x, -y) + whole) % whole).sort((a, b) => a - b)
  const gaps = angles.map((angle, at) => (angles[at + 1] ?? angles[0]! + whole) - angle)
  const widest = Math.max(...gaps)
  const angle = angles[gaps.indexOf(widest)]! + widest / 2
  return { x: linkLength * Math.sin(angle), y: -linkLength * Math.cos(angle) }
}

/** `y` counts away from the learner. */
type Body = Place & { room: Room }

/**
 * Children grow away from the learner, into the free space behind everything that stands there. They begin in rows, and
 * forces move each to where it is near its parent, but on no other: names stay readable.
 */
export function placesBeyond(
  parent: Place,
  children: readonly GraphNode[],
  standing: readonly (GraphNode & Place)[],
): Place[] {
  const away = growsUp(parent) ? -1 : 1
  const edge = Math.max(...standing.map((node) => away * node.y + roomOf(node).far)) + gap
  const rows = inRows(children.map(roomOf), edge)
  const bodies = rows.map((body) => ({ ...body }))
  const root = { fx: parent.x, fy: away * parent.y }
  const links = bodies.map((body) => ({ source: root, target: body }))
  const ownRow = (_: unknown, at: number): Place => rows[at - 1] ?? { x: 0, y: 0 }

  forceSimulation<SimulationNodeDatum>([root, ...bodies])
    .force('repulsion', forceManyBody().strength(-repulsion))
    .force('links', forceLink(links).distance(linkLength))
    .force('columns', forceX((_, at) => ownRow(_, at).x).strength(0.3))
    .force('rows', forceY((_, at) => ownRow(_, at).y).strength(0.6))
    .force('room', () => keepApart(bodies, edge))
    .stop()
    // They come to rest within these steps.
    .alphaDecay(0.056)
    .tick(120)
  // The last step has moved them once more.
  keepApart(bodies, edge)
  settle(bodies)
  return bodies.map(({ x, y }) => ({ x, y: away * y }))
}

/** As many side by side as have room. */
function inRows(rooms: readonly Room[], edge: number): Body[] {
  const rows: Room[][] = []
  let free = 0
  for (const room of rooms) {
    const width = 2 * room.aside + gap
    if (width > free) {
      rows.push([])
      free = 2 * halfWidth + gap
    }
    rows[rows.length - 1]!.push(room)
    free -= width
  }

  let start = edge
  return rows.flatMap((row) => {
    const y = start + Math.max(...row.map(({ near }) => near))
    const taken = row.reduce((sum, { aside }) => sum + 2 * aside, 0)
    const space = (2 * halfWidth - taken) / row.length
    let left = -halfWidth + space / 2
    start = y + Math.max(...row.map(({ far }) => far)) + gap
    return row.map((room): Body => {
      const x = left + room.aside
      left += 2 * room.aside + space
      return { x, y, room }
    })
  })
}

/** How far two lie on each other. */
function overlap(one: Body, other: Body): { across: number; along: number } {
  const [upper, lower] = other.y > one.y ? [one, other] : [other, one]
  return {
    across: one.room.aside + other.room.aside + gap - Math.abs(other.x - one.x),
    along: upper.room.far + lower.room.near + gap - (lower.y - upper.y),
  }
}

/** Pushes apart what lies on each other, the shorter way, and everything back to where it may stand. */
function keepApart(bodies: readonly Body[], edge: number): void {
  for (const [at, one] of bodies.entries())
    for (const other of bodies.slice(at + 1)) {
      const { across, along } = overlap(one, other)
      if (across <= 0 || along <= 0) continue
      const way = across < along ? 'x' : 'y'
      const push = ((other[way] < one[way] ? -1 : 1) * Math.min(across, along)) / 2
      one[way] -= push
      other[way] += push
    }
  for (const body of bodies) {
    const most = Math.max(0, halfWidth - body.room.aside)
    body.x = Math.max(-most, Math.min(most, body.x))
    body.y = Math.max(edge + body.room.near, body.y)
  }
}

/** Whatever had no room beside the others goes behind them. */
function settle(bodies: readonly Body[]): void {
  const settled: Body[] = []
  for (const body of [...bodies].sort((one, other) => one.y - other.y)) {
    const isOn = (other: Body): boolean => {
      const { across, along } = overlap(body, other)
      return across > gap && along > gap / 2
    }
    for (let other = settled.find(isOn); other; other = settled.find(isOn))
      body.y = other.y + other.room.far + body.room.near + gap
    settled.push(body)
  }
}
