/*
 * Checks that studyTotalTime wins unless it is zero or missing, that totalStudyTime / 60 then
 * steps in, and that further decimals are cut.
 */
import { expect, it } from 'vitest'
import { studiedMinutes } from './studyTime'

it.each([
  { record: { studyTotalTime: 12.37 }, minutes: 12.3 },
  { record: { studyTotalTime: 45, totalStudyTime: 60 }, minutes: 45 },
  { record: { studyTotalTime: 0, totalStudyTime: 90 }, minutes: 1.5 },
  { record: { totalStudyTime: 125 }, minutes: 2 },
  { record: {}, minutes: 0 },
])('$record are $minutes minutes', ({ record, minutes }) => {
  expect(studiedMinutes(record)).toBe(minutes)
})
