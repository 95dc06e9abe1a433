import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { AttendanceSession } from '@/api/class/sessions'
import { sessionOfToday } from './sessionOfToday'
import { notBegun, open, over } from './sessionStage'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 0, 1, 0, 5) })
})
afterEach(() => {
  vi.useRealTimers()
})

/** It begins so many hours after midnight. */
function session(hour: number, status: AttendanceSession['status']): AttendanceSession {
  return { startTime: new Date(2026, 0, 1, hour).getTime(), status } as AttendanceSession
}

it.each([
  { what: 'what began before midnight and is open', of: [session(-2, open), session(9, notBegun)], at: 0 },
  { what: 'what began today before what runs for days', of: [session(-50, open), session(0, open)], at: 1 },
  { what: 'what comes next', of: [session(-2, over), session(0, over), session(9, notBegun)], at: 2 },
  { what: 'the first of a day that is over', of: [session(-2, over), session(0, over)], at: 1 },
  { what: 'nothing on a day without any', of: [session(-2, over), session(30, notBegun)], at: -1 },
])('finds $what', ({ of, at }) => {
  expect(sessionOfToday(of)).toBe(of[at])
})
