/** Before its turn, what is on a slide waits for its effects; after them it is there at once. */
export type SlideState = 'waits' | 'plays' | 'rests'

/** What the world shows behind a slide. */
export type Scene = {
  light: Spot
  form: (typeof forms)[number]
  traveller: Spot
  /** How far each range stands above its usual place, in px of a screen of 375 px. */
  rise: number[]
}
/** Centre and width, in px from the top left corner. */
export type Spot = { x: number; y: number; size: number }
/** The light by night: as strong as the year's figures, a fine ring, or full. */
export const forms = ['bold', 'fine', 'full'] as const

/** The hills below the light, in px of a screen of 375 px. The nearer they are, the faster they pass. */
type Range = {
  name: string
  /** Passes by with each slide. */
  pace: number
  height: number
  waves: [height: number, length: number, start: number][]
}

const slides = 7
const widestScreen = 420
/** Below the screen: hills can rise. */
const depth = 100

const far: Range = {
  name: 'far',
  pace: 16,
  height: 190,
  waves: [
    [30, 74, 0.6],
    [12, 31, 2],
  ],
}
const middle: Range = {
  name: 'middle',
  pace: 38,
  height: 138,
  waves: [
    [22, 96, 3.4],
    [9, 37, 0.4],
  ],
}
const near: Range = {
  name: 'near',
  pace: 84,
  height: 84,
  waves: [
    [15, 130, 1.2],
    [5, 47, 2.2],
  ],
}
export const ranges = [far, middle, near]

const ridge = ({ waves }: Range, x: number): number =>
  waves.reduce((sum, [height, length, start]) => sum + height * Math.sin(x / length + start), 0)

export const widthOf = ({ pace }: Range): number => widestScreen + slides * pace
export const heightOf = ({ height, waves }: Range): number =>
  height + waves.reduce((sum, [wave]) => sum + wave, 0) + depth

/** The outline of a range, from its lower left corner on. */
export function outlineOf(range: Range): string {
  return `M0 ${heightOf(range)}L${ridgeOf(range).join('L')}V${heightOf(range)}z`
}

function ridgeOf(range: Range, below = 0): string[] {
  const step = 12
  return Array.from({ length: Math.ceil(widthOf(range) / step) + 1 }, (_, index) => {
    const x = index * step
    return `${x} ${(heightOf(range) - depth - range.height - ridge(range, x) + below).toFixed(1)}`
  })
}

/** The traveller's way over the nearest hills. */
export const way = `M${ridgeOf(near, 12).join('L')}`

/** How high the way is above the bottom of the screen where the traveller walks, `x` px from the left. */
export function wayHeight(slide: number, x: number): number {
  return near.height + ridge(near, x + slide * near.pace)
}
