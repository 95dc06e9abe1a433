import { expect, it } from 'vitest'
import type { ClassActivity } from '@/api/class/tasks'
import { momentsOf, periodOf } from './activityTimes'

const at = (text: string): number => new Date(`${text.replace(/-/g, '/')}`).getTime()

it.each([
  { start: '2024-05-01 09:00', end: '2024-05-02 00:00', period: ['09:00', '23:59'] },
  { start: '2024-05-01 09:00', end: '2024-05-02 00:01', period: ['05-01 09:00', '05-02 00:01'] },
  { start: '2024-05-01 09:00', end: '', period: ['09:00'] },
])('from $start to "$end" reads $period', ({ start, end, period }) => {
  expect(periodOf({ startTime: at(start), endTime: end ? at(end) : undefined })).toEqual(period)
})

it('one sees what is done, what is on and what comes next', () => {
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
  expect(moments('2024-05-01 10:00')).toEqual(['done', 'over', 'now', 'next', 'later'])
  // Before that day other things may come first.
  expect(moments('2024-04-30 10:00')).toEqual(['done', 'later', 'later', 'later', 'later'])
})
