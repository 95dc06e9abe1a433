export type Swipe = { x: number; y: number; milliseconds: number }

const shortestSwipe = 60
const shortestTime = 10

/** What a finger means that has moved so far: the next page, the one before, or nothing. */
export function pagesTurned({ x, y, milliseconds }: Swipe): 1 | 0 | -1 {
  if (Math.abs(x) < Math.abs(y) || milliseconds <= shortestTime) return 0
  if (x > shortestSwipe) return -1
  return x < -shortestSwipe ? 1 : 0
}
