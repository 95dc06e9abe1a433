import { expect, it } from 'vitest'
import type { SignRecord } from '@/api/class/attendance'
import { canBeExcused } from './leave'
import { canAskLeave, canSignIn, signStatusOf, windowText } from './signing'

const session = { startTime: 1000, endTime: 2000 }

it.each<{ now: number; isClosed?: boolean; record?: Partial<SignRecord>; can: boolean }>([
  { now: 999, can: false },
  { now: 1000, can: true },
  { now: 2000, can: true },
  { now: 2001, can: false },
  { now: 1500, isClosed: true, can: false },
  { now: 1500, record: { signTime: 1200 }, can: false },
  // The head teacher has entered it.
  { now: 1500, record: { status: 1 }, can: false },
  { now: 1500, record: { status: 2 }, can: false },
  { now: 1500, record: { status: 3 }, can: true },
])('signing in at $now with $record: $can', ({ now, isClosed = false, record, can }) => {
  const classSignDetail = record ? { id: 'one', ...record } : null
  expect(canSignIn({ ...session, classSignDetail }, { now, isClosed })).toBe(can)
})

it.each<[string, Partial<SignRecord> | null, string, boolean, boolean]>([
  ['nothing yet', null, '未签到', true, true],
  ['in time', { status: 1, signTime: 1100 }, '签到成功', false, false],
  ['not judged yet', { signTime: 1100 }, '签到成功', false, false],
  ['late', { status: 2, signTime: 1900 }, '迟到', false, false],
  ['absent', { status: 3 }, '未签到', true, true],
  ['absent after a scan', { status: 3, signTime: 1100 }, '未签到', true, true],
  ['leave asked for', { leaveStatus: 1 }, '未签到', false, false],
  ['leave granted', { status: 4, leaveStatus: 2 }, '请假', false, false],
  ['leave refused', { status: 3, leaveStatus: 3 }, '未签到', false, true],
])('%s', (_name, record, text, mayAsk, mayBeAskedFor) => {
  const classSignDetail = record && { id: 'one', ...record }
  expect(signStatusOf(classSignDetail).text).toBe(text)
  expect(canAskLeave({ classSignDetail })).toBe(mayAsk)
  expect(canBeExcused({ classSignDetail })).toBe(mayBeAskedFor)
})

it('a window names its days only when it ends on another one', () => {
  const at = (day: number, hour: number): number => new Date(2026, 4, day, hour).getTime()
  expect(windowText(at(1, 8), at(1, 9))).toBe('08:00 ~ 09:00')
  expect(windowText(at(1, 8), at(1, 9), '~')).toBe('08:00~09:00')
  expect(windowText(at(1, 23), at(2, 1), '~')).toBe('05-01 23:00 ~ 05-02 01:00')
})
