/*
 * Checks how the times of an activity are written and how the activities of a day are told apart.
 * The texts follow the phone's clock, so their moments are built in local time; what comes next
 * depends on the platform's date, so those moments have a fixed offset.
 */
import { expect, it } from 'vitest'
import type { ClassActivity } from '@/api/class/tasks'
import { momentsOf, periodOf, periodText } from './activityTimes'

/**
 * With slashes the text is read as local time, so 09:00 is shown as 09:00 in whatever zone the
 * tests run.
 */
const at = (text: string): number => new Date(`${text.replace(/-/g, '/')}`).getTime()

it.each([
  { end: '2024-05-01 11:30', shown: ['09:00', '11:30'], text: '2024-05-01 09:00 – 11:30' },
  // Abroad: for the platform it is the next day already.
  {
    end: '2024-05-01 11:30',
    listed: '2024-05-02',
    shown: ['05-01 09:00', '05-01 11:30'],
    text: '2024-05-01 09:00 – 11:30',
  },
  { end: '2024-05-02 00:00', shown: ['09:00', '23:59'], text: '2024-05-01 09:00 – 23:59' },
  {
    end: '2024-05-02 00:01',
    shown: ['05-01 09:00', '05-02 00:01'],
    text: '2024-05-01 09:00 – 2024-05-02 00:01',
  },
  { end: '', shown: ['09:00'], text: '' },
])('what ends "$end" reads $shown', ({ end, listed = '2024-05-01', shown, text }) => {
  const period = { startTime: at('2024-05-01 09:00'), endTime: end ? at(end) : undefined }
  expect(periodOf(period, listed).map(({ day, time }) => `${day} ${time}`.trim())).toEqual(shown)
  expect(periodText(period)).toBe(text)
})

it('one sees what is done, what is on and what comes next', () => {
  // Hides the outer function on purpose of the offset: the same moments everywhere.
  const at = (text: string): number => Date.parse(`${text.replace(' ', 'T')}+08:00`)
  const activity = (start: string, end: string, finishStatus = 0): ClassActivity =>
    ({
      startTime: at(`2024-05-01 ${start}`),
      endTime: at(`2024-05-01 ${end}`),
      classStudentActivityProgress: { finishStatus },
    }) as ClassActivity
  const day = [
    activity('08:00', '09:00', 1),
    activity('08:00', '09:00'),
    activity('09:00', '11:00'),
    activity('14:00', '15:00'),
    activity('16:00', '17:00'),
  ]
  const moments = (now: string): string[] => momentsOf(day, at(now))
  // At ten the second has ended, the third runs until eleven, and 14:00 is the nearest start still
  // ahead.
  expect(moments('2024-05-01 10:00')).toEqual(['done', 'over', 'now', 'next', 'later'])
  // Before that day other things may come first.
  expect(moments('2024-04-30 10:00')).toEqual(['done', 'later', 'later', 'later', 'later'])
})
