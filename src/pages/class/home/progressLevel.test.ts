import { expect, it } from 'vitest'
import { levelOf, type ClassProgress } from './progressLevel'

const stages = (
  progressFlag: number,
  chapterNum: number,
  excellentChapterNum: number,
  chapterAllNum: number,
) => ({
  progressFlag,
  chapterNum,
  excellentChapterNum,
  chapterAllNum,
})

it.each<{ of: string; progress: ClassProgress; level: number; percent: number; hasExcellent: boolean }>([
  { of: '3 of 4 stages', progress: stages(1, 3, 0, 4), level: 0, percent: 75, hasExcellent: false },
  { of: 'all stages', progress: stages(1, 4, 0, 4), level: 1, percent: 100, hasExcellent: false },
  { of: '1 excellent stage', progress: stages(2, 4, 1, 4), level: 1, percent: 25, hasExcellent: true },
  { of: 'all excellent', progress: stages(2, 4, 4, 4), level: 2, percent: 100, hasExcellent: true },
  { of: 'no stages', progress: stages(2, 0, 0, 0), level: 0, percent: 0, hasExcellent: true },
  {
    of: 'half of one target, more than the other',
    progress: { mustNum: 3, chooseNum: 5, upgradeRequirement: [{ assessment: 1, mustNum: 6, chooseNum: 2 }] },
    level: 0,
    percent: 75,
    hasExcellent: false,
  },
  {
    of: 'passed, on the way to excellence',
    progress: {
      mustNum: 6,
      upgradeRequirement: [
        { assessment: 2, mustNum: 12, chooseNum: 0 },
        { assessment: 1, mustNum: 6 },
      ],
    },
    level: 1,
    percent: 50,
    hasExcellent: true,
  },
  {
    of: 'a requirement without targets',
    progress: { upgradeRequirement: [{ assessment: 1, mustNum: 0 }] },
    level: 1,
    percent: 100,
    hasExcellent: false,
  },
])('$of: level $level, $percent %', ({ progress, level, percent, hasExcellent }) => {
  expect(levelOf(progress)).toEqual({ level, percent, hasExcellent })
})
