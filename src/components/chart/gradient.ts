type Gradient = {
  type: 'linear'
  x: number
  y: number
  x2: number
  y2: number
  colorStops: { offset: number; color: string }[]
}

/** Colours that follow each other from top to bottom. */
export function gradient(...colors: string[]): Gradient {
  const colorStops = colors.map((color, index) => ({ color, offset: index / (colors.length - 1) }))
  return { type: 'linear', x: 0, y: 0, x2: 0, y2: 1, colorStops }
}
