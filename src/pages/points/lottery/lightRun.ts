/** Cells around the start button, clockwise from the upper left. */
export const cellCount = 12

/** The light reaches a cell, so many milliseconds after the first one. */
export type Step = { cell: number; at: number }

const shortestStep = 40
const slower = 20
/** After the light has begun to slow down, it goes on for at least so many steps. */
const slowSteps = 10

/** The way of the light: quick at first, then slower and slower, until it stands on the cell that was drawn. */
export function lightRun(from: number, end: number, isFirst: boolean): Step[] {
  const quickSteps = isFirst ? 30 : 50
  const run: Step[] = []
  let at = 0
  let pause = shortestStep
  for (let cell = from; ; cell = (cell % cellCount) + 1) {
    run.push({ cell, at })
    if (run.length > quickSteps + slowSteps && cell === end) return run
    if (run.length >= quickSteps) pause += slower
    at += pause
  }
}
