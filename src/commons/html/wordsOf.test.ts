import { expect, it } from 'vitest'
import { wordsOf } from './wordsOf'

it.each([
  { html: '<p>&nbsp;&nbsp;R&amp;D 的 &ldquo;安全&rdquo;</p>', words: 'R&D 的 “安全”' },
  { html: '<p title="a>b">成绩 &lt;b&gt;</p>\n<p>60</p>', words: '成绩 <b> 60' },
  { html: '满分 a<b\n另见附件', words: '满分 a<b 另见附件' },
  {
    html: 'Safety <b>fir</b>st<p>Wear gloves<br>and</p>boots',
    words: 'Safety first Wear gloves and boots',
  },
  { html: '<p style="text-indent: 2em">各位同事：本周', words: '各位同事：本周' },
  { html: '<pi>3 的数', words: '<pi>3 的数' },
  { html: null, words: '' },
])('$html says $words', ({ html, words }) => expect(wordsOf(html)).toBe(words))
