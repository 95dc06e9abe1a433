/** How the sign behind a row looks while the row is pulled beyond its end. Sizes are px. */
export type PullIndicator = {
  /** The circle has grown into a tab at the screen's edge, with words on it. */
  isWhole: boolean
  /** Letting go now leads on. */
  isEnough: boolean
  size: number
  /** How far it has come out from the edge. */
  offset: number
}

export function pullIndicator(pulled: number): PullIndicator {
  const isWhole = pulled > 40
  return {
    isWhole,
    isEnough: pulled >= 70,
    size: isWhole ? 90 : 2 * pulled,
    offset: pulled >= 60 ? pulled - 55 : 0,
  }
}
