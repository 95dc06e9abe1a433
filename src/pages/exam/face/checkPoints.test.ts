/*
 * Checks where checkPointsOf places the face checks, and that only the one at 0 answers is marked
 * as done.
 */
import { expect, it } from 'vitest'
import { checkPointsOf } from './checkPoints'

it.each([
  { questions: 10, checks: 3, places: [0, 4, 7] },
  { questions: 20, checks: 4, places: [0, 5, 10, 15] },
  { questions: 5, checks: 8, places: [0, 1, 2, 3, 4, 5] },
  { questions: 1, checks: 1, places: [0] },
  { questions: 10, checks: 0, places: [] },
  { questions: 0, checks: 3, places: [] },
])(
  '$checks checks of $questions questions fall due after $places answers',
  ({ questions, checks, places }) => {
    // Three checks of 10 questions lie 3.33 apart: 0, 3.33 and 6.67 round up to 0, 4, 7.
    const points = checkPointsOf(questions, checks)
    expect(points.map(({ subjectIndex }) => subjectIndex)).toEqual(places)
    expect(points.filter(({ isFace }) => isFace)).toHaveLength(places.length && 1)
  },
)
