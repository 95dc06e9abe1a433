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

/** What stands beside the way, where there is room. */
export function landAt(at: number): { house: number; tree: number } {
  const isLeft = stopX(at) === middle ? at % 4 === 0 : stopX(at) > middle
  const far = stopX(at) === middle ? 0 : 30
  return isLeft ? { house: 34 + far, tree: 344 } : { house: 296 - far, tree: 31 }
}
