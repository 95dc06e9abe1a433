/*
 * Checks in one case how requirementRows sorts levels, drops targets of zero and converts hours.
 */
import { expect, it } from 'vitest'
import { requirementRows } from './requirementRows'

it('a level asks for what it names, hours in hundredths, and the lower level stands first', () => {
  // Level 2 stands first on purpose, to show the sorting. The hours become 450 / 100 = 4.5 and
  // 1200 / 100 = 12.
  const progress = {
    mustNum: 3,
    mustCourseHour: 450,
    upgradeRequirement: [
      { assessment: 2, mustNum: 4 },
      { assessment: 1, mustNum: 3, chooseNum: 0, mustCourseHour: 1200 },
    ],
  }
  expect(requirementRows(progress)).toEqual([
    [
      { field: 'mustNum', reached: 3, wanted: 3, isMet: true },
      { field: 'mustCourseHour', reached: 4.5, wanted: 12, isMet: false },
    ],
    [{ field: 'mustNum', reached: 3, wanted: 4, isMet: false }],
  ])
})
