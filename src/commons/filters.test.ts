import { expect, it } from 'vitest'
import * as filters from './filters'
import { language, type Language } from './texts'

it.each<[Language, count: number, shown: string]>([
  ['zh', 9999, '9999'],
  ['zh', 10_000, '1万'],
  ['zh', 12_345_678, '1234.6万'],
  ['zh', 99_999_999, '1亿'],
  ['en', 9999, '9999'],
  ['en', 12_345_678, '12.3M'],
  ['en', 999_999, '1M'],
])('in %s, %i people are written as %s', (chosen, count, shown) => {
  language.value = chosen
  expect(filters.shortNumber(count)).toBe(shown)
  language.value = 'zh'
})

it.each([
  { shown: filters.filterHTMLTag('<p class="x">a&NBSP;</p><br/>b'), as: 'ab' },
  { shown: filters.beginningOf('安全🧯', 3), as: '安全' },
  { shown: filters.beginningOf('安全🧯', 4), as: '安全🧯' },
  { shown: filters.formatScore(85), as: '8.5' },
  { shown: filters.formatScore(undefined), as: '0.0' },
  { shown: filters.bytesToSize(0), as: '0 B' },
  { shown: filters.bytesToSize(100), as: '100 B' },
  { shown: filters.bytesToSize(1023), as: '1023 B' },
  { shown: filters.bytesToSize(1024), as: '1.00 KB' },
  { shown: filters.bytesToSize(1536), as: '1.50 KB' },
  { shown: filters.byte2Cover(1023), as: '1023B' },
  { shown: filters.byte2Cover(1024 ** 2 - 1), as: '1024.0KB' },
  { shown: filters.hidePhoneNumber('13812340000'), as: '138****0000' },
  { shown: filters.hideEmailName('lina.w@learn.example'), as: 'li**.w@learn.example' },
  { shown: filters.hideEmailName('lin@learn.example'), as: 'l*n@learn.example' },
  { shown: filters.hideEmailName('li@learn.example'), as: '@learn.example' },
])('shows $as', ({ shown, as }) => {
  expect(shown).toBe(as)
})

it('finds the pictures of a text', () => {
  const html = '<p><img src="https://a.example/1.png" alt="2.png"><img src="b.png"></p>'
  expect(filters.filterImgInfo(html)).toEqual({ firstImg: 'https://a.example/1.png', imgNum: 2 })
  expect(filters.filterImgInfo('<img src="b.png">')).toEqual({ firstImg: '', imgNum: 1 })
})
