import { expect, it } from 'vitest'
import { sessionStage } from './sessionStage'

it.each([
  { status: 1, now: 999, stage: 1 },
  { status: 1, now: 1000, stage: 2 },
  { status: 2, now: 900, stage: 2 },
  { status: 3, now: 900, stage: 3 },
  { status: 2, now: 2000, stage: 2 },
  { status: 2, now: 2001, stage: 3 },
  { status: 1, now: 2001, stage: 3 },
] as const)('told as $status, it is $stage at $now', ({ status, now, stage }) => {
  expect(sessionStage({ status, startTime: 1000, endTime: 2000 }, now)).toBe(stage)
})
