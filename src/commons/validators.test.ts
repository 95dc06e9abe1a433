import { expect, it } from 'vitest'
import { language } from './texts'
import validators from './validators'

const letters = (count: number): string => 'a'.repeat(count)

it.each([
  { rule: 'required', passes: ['0', ' a '], fails: ['   ', 5, undefined] },
  { rule: 'idCard', passes: ['', '123456789012345', '12345678901234567x'], fails: ['1234567890123456'] },
  { rule: 'number', passes: ['', '1,234.5', '-3', '.5', '-'], fails: ['1,23', '3 4', 'a'] },
  { rule: 'chinese', passes: ['', '学习'], fails: ['学a'] },
  { rule: 'phone', passes: ['', '13800000000'], fails: ['23800000000', '1380000000', '138000000000'] },
  {
    rule: 'email',
    passes: ['', 'a@b.c', `${letters(96)}@b.c`],
    fails: [`${letters(97)}@b.c`, 'a.b@c', 'a@b'],
  },
  { rule: 'postcode', passes: [null, '100000'], fails: ['10000'] },
  { rule: 'checkPwd', passes: ['abc123'], fails: ['123456', 'abcdef', '!bc123', `${letters(20)}1`, ''] },
  { rule: 'password', passes: ['abc123', 'abc 123', '!bc123'], fails: ['!!!!!!', 'abc12学', 'ab123'] },
  { rule: 'checkEmoji', passes: ['', 'sun ☀'], fails: ['well 👍 done'] },
  { rule: 'letterOrNum', passes: ['', ' a1 '], fails: ['a-1'] },
  {
    rule: 'userName',
    passes: ['li.na-7', '（Li）'],
    fails: ['', 'li na', 'li@na', '李娜'],
  },
] as const)('$rule passes $passes and refuses $fails', ({ rule, passes, fails }) => {
  expect(passes.filter((value) => !validators[rule].fn(value))).toEqual([])
  expect(fails.filter((value) => validators[rule].fn(value))).toEqual([])
})

it.each([
  { check: validators.maxLength.fn(letters(3000), 3000), passes: true },
  { check: validators.maxLength.fn(letters(3001), 3000), passes: false },
  { check: validators.maxLength.fn(undefined, 3000), passes: true },
  { check: validators.minLength.fn('', 2), passes: true },
  { check: validators.minLength.fn(' a ', 2), passes: false },
  { check: validators.range.fn('', 1, 10), passes: true },
  { check: validators.range.fn('11', 1, 10), passes: false },
  { check: validators.lessThan.fn('many', 10), passes: false },
  { check: validators.equalTo.fn('1', 1), passes: false },
])('limit check $# passes: $passes', ({ check, passes }) => {
  expect(check).toBe(passes)
})

it('takes emoji out of a text, flags and keycaps as a whole', () => {
  expect('a👍b🇨🇳c1️⃣d☀e→f'.replace(validators.checkEmoji.reg, '')).toBe('abcdef')
})

it('tells what is wrong in the language of the moment', () => {
  expect(validators.checkEmoji.message).toBe('暂不支持输入表情!')
  language.value = 'en'
  expect(validators.checkEmoji.message).toBe('Emotion icons, symbols are not supported.')
  language.value = 'zh'
})
