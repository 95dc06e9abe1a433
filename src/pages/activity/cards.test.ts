/*
 * Checks the wording and the order of activity cards: lengths in both notations, an exam's state
 * by the clock, and the ranking of broadcasts. The expected texts are the Chinese ones.
 */
import { expect, it } from 'vitest'
import type { LiveRow } from '@/api/activity'
import { checkMinute } from '@/commons/time'
import { cardOfActivity, cardOfExam, sortList } from './cards'

it.each([
  { minutes: 0, list: '', page: '0h0min' },
  { minutes: 45, list: '45min', page: '0h45min' },
  { minutes: 60, list: '1h', page: '1h0min' },
  { minutes: 90, list: '1h30min', page: '1h30min' },
])('$minutes minutes read $list in a list and $page on the activity page', ({ minutes, list, page }) => {
  const broadcast = { id: '', targetId: '', kind: 'live', name: '', estimateDuration: minutes } as const
  expect(checkMinute(minutes)).toBe(list)
  expect(cardOfActivity(broadcast).times).toContain(page)
})

it('an exam tells how it stands by the clock', () => {
  const now = Date.now()
  const exam = { id: '1', name: 'Safety', credit: 250 }
  // The exam began a second ago and ends in a second, so it runs. Its credit of 250 is in
  // hundredths and reads 2.5, and the missing `joinNumber` counts as 0.
  const { state, facts, todo } = cardOfExam({ ...exam, startTime: now - 1000, endTime: now + 1000 })
  expect([state?.text, facts, todo]).toEqual(['进行中', ['0人参加', '2.5学分'], '进入'])
  expect(cardOfExam({ ...exam, startTime: now + 1000 }).state?.text).toBe('未开始')
  expect(cardOfExam({ ...exam, endTime: now - 1000 }).state?.text).toBe('已结束')
})

it('running broadcasts stand on top, finished ones without a course at the end', () => {
  const rows: Partial<LiveRow>[] = [
    { id: 'over', status: 3, courseNumber: 0 },
    { id: 'course', status: 3, courseNumber: 2 },
    { id: 'recording', status: 4 },
    { id: 'soon', status: 1 },
    { id: 'running', status: 2 },
  ]
  const order = sortList(rows as LiveRow[]).map(({ id }) => id)
  // The ranks are 0 for running, 1 for both recording and soon, 2 for course and 3 for over. The
  // sort is stable, so recording stays ahead of soon as in the rows.
  expect(order).toEqual(['running', 'recording', 'soon', 'course', 'over'])
})
