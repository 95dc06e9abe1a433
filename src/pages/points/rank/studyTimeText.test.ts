import { expect, it } from 'vitest'
import { studyTimeText } from './studyTimeText'

it.each([
  [60, ''],
  [61, '1分'],
  [89, '1分'],
  [90, '2分'],
  [3599, '60分'],
  [3600, '60分'],
  [3630, '61分'],
  [3660, '1时1分'],
  [7199, '1时60分'],
  [7200, '2时'],
  [7230, '2时1分'],
])('%i seconds read %s', (seconds, text) => {
  expect(studyTimeText(seconds)).toBe(text)
})
