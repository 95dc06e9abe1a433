/*
 * Tests the two halves of an enrolment: signUpState, which derives a state from the period, the
 * learner's status and the time, and enrol, which sends the request. The enrol tests run against a
 * demo backend that can swallow an answer after the request has arrived, which is how they provoke
 * doubtful outcomes.
 */
import { expect, it, vi } from 'vitest'
import { classSignupPostDataAction } from '@/api/class/classInfo'
import { commonsStrings } from '@/commons/i18n'
import { showToast } from '@/commons/toast'
import { useDemoBackend } from '../../../../tests/demoBackend'
import { enrol, signUpState } from './enrolment'

// Vitest hoists this above the imports, so enrolment.ts gets the mocked showToast too.
vi.mock('@/commons/toast')
const { backend, signInColleague } = useDemoBackend()

const period = { registerTime: 1000, registerEndTime: 2000 }

// Both limits belong to the period: 1000 and 2000 are open, 999 and 2001 are not. After the end, a
// refused learner sees 'closed', but one under review still sees 'waiting'.
it.each([
  { now: 999, status: undefined, state: 'early' },
  { now: 1000, status: undefined, state: 'open' },
  { now: 2000, status: undefined, state: 'open' },
  { now: 2001, status: undefined, state: 'closed' },
  { now: 1500, status: 3, state: 'refused' },
  { now: 2001, status: 3, state: 'closed' },
  { now: 2001, status: 1, state: 'waiting' },
])('at $now with the enrolment $status: $state', ({ now, status, state }) => {
  expect(signUpState(period, status ? { status } : undefined, now)).toBe(state)
})

it('without an end, enrolment stays open', () => {
  expect(signUpState({}, undefined, Number.MAX_SAFE_INTEGER)).toBe('open')
})

it('an enrolment whose answer is lost is sent once, and told as what it is', async () => {
  const { id } = signInColleague()
  const classId = 'class-first-aid'
  const send = () => enrol(classId, '', () => classSignupPostDataAction({ classId, registerReason: '', id }))
  const { controls } = backend()

  controls.trouble({ path: 'class-student', cut: 'answer', times: 1 })
  expect(await send()).toBe(1)
  // One request in spite of the lost answer: sending again could enrol the learner twice.
  expect(controls.received().filter(({ url }) => url.includes('class-student'))).toHaveLength(1)
})

it('whoever gives another reason after a lost answer learns that the first one counts', async () => {
  const { id } = signInColleague()
  const classId = 'class-first-aid'
  const enrolFor = (registerReason: string) =>
    enrol(classId, registerReason, () => classSignupPostDataAction({ classId, registerReason, id }))
  const { controls } = backend()
  controls.trouble({ path: 'class-student', cut: 'answer', times: 1 })
  // The lookup of the enrolment fails once as well, so the first call can't find out what happened
  // and rejects.
  controls.trouble({ path: 'sign-up', cut: 'answer', times: 1 })
  await expect(enrolFor('first')).rejects.toThrow()
  expect(await enrolFor('second')).toBe(1)
  expect(showToast).toHaveBeenCalledWith(commonsStrings.firstCounts)
})
