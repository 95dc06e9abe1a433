import { expect, it } from 'vitest'
import { outcomeOf } from './stageOutcome'

const stage = { id: 'stage', name: '复赛', status: 3 } as const
const final = { ...stage, isLast: 1, isFinish: 1 } as const
const prize = { id: 'gold', name: '金橱窗奖' }

it.each([
  { when: 'a stage that runs', competitionProcess: stage, isOver: false, result: undefined },
  {
    when: 'a stage whose results are out',
    competitionProcess: { ...stage, isFinish: 1 },
    isOver: false,
    result: '晋级',
  },
  { when: 'the final, before all is over', competitionProcess: final, isOver: false, result: undefined },
  {
    when: 'the final without a prize',
    competitionProcess: final,
    isOver: true,
    competitionPrize: {},
    result: '未获奖',
  },
  {
    when: 'the final with one',
    competitionProcess: final,
    isOver: true,
    competitionPrize: prize,
    result: '金橱窗奖',
  },
] as const)('$when tells $result', ({ isOver, result, ...entry }) => {
  expect(outcomeOf({ result: 1, totalScore: 8550, ...entry }, isOver)?.result).toBe(result)
})
