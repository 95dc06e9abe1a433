/*
 * Checks `arabia_to_chinese` with a table of numbers, among them runs of zeros, ten digits and
 * input it can't read.
 */
import { expect, it } from 'vitest'
import { arabia_to_chinese } from './digital'

// Eleven digits are one too many and give an empty text; what is no number gives undefined.
it.each([
  [5, '五'],
  [10, '十'],
  [20, '二十'],
  [101, '一百零一'],
  [1010, '一千零一十'],
  [10001, '一万零一'],
  [120000, '十二万'],
  [100000000, '一亿'],
  [1000000001, '十亿零一'],
  [1234567890, '十二亿三千四百五十六万七千八百九十'],
  ['1,234', '一千二百三十四'],
  [12.7, '十二'],
  ['12345678901', ''],
  ['', ''],
  ['abc', undefined],
])('%s reads %s', (number, text) => expect(arabia_to_chinese(number)).toBe(text))
