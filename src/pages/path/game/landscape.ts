/** How the way winds through the landscape, in the units of the drawing: a phone is 375 wide. */

const rowHeight = 112
const gateHeight = 136
/** Room above the last level, where the way turns to the next gate. */
const crestHeight = 40

const middle = 187.5
const sides = [286, 89]

export const heightOf = (levelCount: number): number => gateHeight + levelCount * rowHeight + crestHeight

/** Levels stand in turn at the right and at the left, the first of a chapter at the right. */
export const isRight = (place: number): boolean => place % 2 === 0

/**
 * The way through a chapter, from below: through its gate to the first level, from level to level, and on to the next
 * gate.
 */
export function wayOf(levelCount: number): string[] {
  const height = heightOf(levelCount)
  const bend = rowHeight / 2
  const gate = `M${middle} ${height}V${height - 90}`
  const levels = Array.from({ length: levelCount }, (_, place) => ({
    x: sides[place % 2]!,
    y: height - gateHeight - bend - place * rowHeight,
  }))
  const [first] = levels
  const last = levels[levelCount - 1]
  if (!first || !last) return [`${gate}V0`]
  return [
    `${gate}C${middle} ${first.y + 48} ${first.x} ${first.y + 56} ${first.x} ${first.y}`,
    ...levels.slice(1).map(({ x, y }, before) => {
      const from = levels[before]!
      return `M${from.x} ${from.y}C${from.x} ${from.y - bend} ${x} ${y + bend} ${x} ${y}`
    }),
    `M${last.x} ${last.y}C${last.x} ${last.y - 52} ${middle} ${last.y - 36} ${middle} 0`,
  ]
}

export type Thing = { name: string; x: number; y: number; size: number }

/** What grows beside a level, outwards of it: [what, from the edge of the screen, above the level, size]. */
const groves: [name: string, fromEdge: number, above: number, size: number][][] = [
  [
    ['pine', 30, -18, 1],
    ['pine', 8, -6, 0.75],
  ],
  [
    ['tree', 24, -20, 1],
    ['bush', 46, -14, 0.8],
  ],
  [
    ['house', 26, -14, 1],
    ['pine', 2, -14, 0.9],
  ],
  [
    ['rock', 26, -12, 1],
    ['bush', 4, -8, 1],
  ],
  [
    ['pine', 40, -24, 0.8],
    ['tree', 14, -14, 0.9],
  ],
]

export function groveOf(chapter: number, place: number, levelCount: number): Thing[] {
  const y = heightOf(levelCount) - gateHeight - rowHeight / 2 - place * rowHeight
  return groves[(chapter * 3 + place) % groves.length]!.map(([name, fromEdge, above, size]) => ({
    name,
    x: isRight(place) ? 375 - fromEdge : fromEdge,
    y: y - above,
    size,
  }))
}
