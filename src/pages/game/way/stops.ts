/** The way swings from side to side: px from the middle of a land 375 px wide, in turn. */
const swings = [0, 84, 0, -84]
export const stopHeight = 108

const middle = 375 / 2
export const stopX = (at: number): number => middle + swings[at % swings.length]!

/** The way from one stop to the next. */
export function wayFrom(at: number): string {
  const [from, to] = [stopX(at), stopX(at + 1)]
  const half = stopHeight / 2
  return `M${from} ${half}C${from} ${stopHeight} ${to} ${half} ${to} ${stopHeight + half}`
}

/** Houses 52 px wide that stand on the line y = 0. */
const houses = [
  { walls: 'M4 0V-28L26-46 48-28V0z', windows: 'M13-24h9v11h-9zM30-24h9v11h-9z' },
  {
    walls: 'M10 0V-50L26-66 42-50V0z',
    windows: 'M16-46h8v10h-8zM28-46h8v10h-8zM16-28h8v10h-8zM28-28h8v10h-8z',
  },
  {
    walls: 'M0 0V-20L10-34H42L52-20V0zM36-30V-42h7v14z',
    windows: 'M7-17h8v9H7zM22-17h8v9h-8zM37-17h8v9h-8z',
  },
]

type Place = { x: number; y: number }

/** What stands beside the way, each on its hill: a house where there is room, and trees on the other side. */
export function landAt(at: number): { house: Place & (typeof houses)[number]; trees: Place } {
  const isMiddle = stopX(at) === middle
  const isLeft = isMiddle ? at % 4 === 0 : stopX(at) > middle
  const house = { ...houses[(at * 2 + Math.floor(at / 4)) % houses.length]!, y: 74 }
  const near = isMiddle ? 22 : 64
  return isLeft
    ? { house: { ...house, x: near }, trees: { x: 340, y: 82 } }
    : { house: { ...house, x: 375 - 52 - near }, trees: { x: 35, y: 82 } }
}
