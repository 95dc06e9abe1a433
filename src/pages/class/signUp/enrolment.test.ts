import { expect, it } from 'vitest'
import { classSignupPostDataAction } from '@/api/class/classInfo'
import { useDemoBackend } from '../../../../tests/demoBackend'
import { enrol, signUpState } from './enrolment'

const { backend, signInColleague } = useDemoBackend()

const period = { registerTime: 1000, registerEndTime: 2000 }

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
  const send = () => enrol(classId, () => classSignupPostDataAction({ classId, registerReason: '', id }))
  const { controls } = backend()

  controls.trouble({ path: 'class-student', cut: 'answer', times: 1 })
  expect(await send()).toBe(1)
  expect(controls.received().filter(({ url }) => url.includes('class-student'))).toHaveLength(1)
})
