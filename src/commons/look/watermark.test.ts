/*
 * Checks how `watermarkText` joins names and text: `preType` may be a number or a string, 0 or
 * none gives the text alone, and without a text no hyphen trails behind the name.
 */
import { expect, it } from 'vitest'
import type { Member } from '@/api/settings'
import { watermarkText } from './watermark'

const member = { fullName: '林晓雯', name: 'linxw', organization: { id: '1', name: '华东销售部' } } as Member

it.each([
  { preType: 0, text: '内部资料', shown: '内部资料' },
  { preType: undefined, text: '内部资料', shown: '内部资料' },
  { preType: '1', text: '', shown: '林晓雯' },
  { preType: '2', text: '内部资料', shown: 'linxw-内部资料' },
  { preType: 3, text: '内部资料', shown: '林晓雯-华东销售部-内部资料' },
  { preType: 4, text: undefined, shown: 'linxw-华东销售部' },
])('a watermark of kind $preType with "$text" says $shown', ({ shown, ...part }) => {
  expect(watermarkText(member, part)).toBe(shown)
})
