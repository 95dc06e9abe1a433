import { expect, it } from 'vitest'
import { signUpStep } from './signUpStep'

const open = { requireRegist: 1, registBegin: 1000, registEnd: 2000 } as const
const signedUp = (reviewStatus: 0 | 1 | 2 | 3): object => ({ competitionRegist: { reviewStatus } })

it.each([
  { when: 'before it opens', now: 999, competition: open, step: undefined },
  { when: 'once it is open', now: 1001, competition: open, step: 'signUp' },
  { when: 'at its very end', now: 2000, competition: open, step: 'signUp' },
  { when: 'after its end', now: 2001, competition: { ...open, ...signedUp(1) }, step: 'ended' },
  { when: 'without an end', now: 9999, competition: { ...open, registEnd: undefined }, step: 'signUp' },
  { when: 'while it waits', now: 1500, competition: { ...open, ...signedUp(0) }, step: 'cancel' },
  { when: 'once accepted', now: 1500, competition: { ...open, ...signedUp(1) }, step: 'cancel' },
  {
    when: 'once accepted, where works are wanted',
    now: 1500,
    competition: { ...open, ...signedUp(1), uploadWorksLimit: 1 },
    step: 'upload',
  },
  { when: 'after a refusal', now: 1500, competition: { ...open, ...signedUp(2) }, step: 'again' },
  { when: 'after a withdrawal', now: 1500, competition: { ...open, ...signedUp(3) }, step: 'again' },
  { when: 'where nobody has to', now: 1500, competition: { ...open, requireRegist: 0 }, step: undefined },
] as const)('$when, the learner is offered $step', ({ now, competition, step }) => {
  expect(signUpStep(competition, now)).toBe(step)
})
