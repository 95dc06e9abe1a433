/*
 * Checks that a branch taken out of the texts once still reads in the language set at the moment.
 */
import { expect, it } from 'vitest'
import { defineTexts, language } from './texts'

it('a part that a screen holds on to follows the language, too', () => {
  const { attendance } = defineTexts({
    zh: { attendance: { title: '考勤', states: { 1: '已签到' } } },
    en: { attendance: { title: 'Attendance', states: { 1: 'Signed in' } } },
  })
  const read = (): string[] => [attendance.title, attendance.states[1]]
  expect(read()).toEqual(['考勤', '已签到'])
  language.value = 'en'
  expect(read()).toEqual(['Attendance', 'Signed in'])
  // The language is shared state, so it goes back to its first value.
  language.value = 'zh'
})
