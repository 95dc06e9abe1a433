import { expect, it } from 'vitest'
import { getStatusText } from './workState'

const [early, last] = [{ isLast: 0 } as const, { isLast: true } as const]
const over = { isFinish: 1 } as const
const prize = { id: 'gold', name: '金奖' }

it.each([
  { standing: {}, text: '待审核', tone: 'orange' },
  { standing: { review: 2 }, text: '未通过', tone: 'red' },
  { standing: { review: 3 }, text: '已撤回', tone: 'red' },
  { standing: { review: 1, stage: early, result: 2 }, text: '参赛中', tone: 'orange' },
  { standing: { review: 1, stage: { ...early, ...over }, result: 1 }, text: '晋级', tone: 'green' },
  { standing: { review: 1, stage: { ...early, ...over }, result: 2 }, text: '未晋级', tone: 'red' },
  { standing: { review: 1, stage: { ...early, ...over } }, text: '参赛中', tone: 'grey' },
  // Who wins is told when the whole competition is over.
  {
    standing: { review: 1, stage: { ...last, ...over }, competitionPrize: prize },
    text: '参赛中',
    tone: 'orange',
  },
  {
    standing: { review: 1, stage: last, competition: over, competitionPrize: prize },
    text: '已获奖',
    tone: 'green',
  },
  {
    standing: { review: 1, stage: last, competition: over, competitionPrize: {} },
    text: '未获奖',
    tone: 'red',
  },
] as const)('$standing reads "$text"', ({ standing, text, tone }) => {
  expect(getStatusText(standing)).toEqual({ text, tone })
})
