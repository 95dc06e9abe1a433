import { expect, it } from 'vitest'
import { contentOf, valueOf } from './optionContent'
import {
  draftOf,
  faultOf,
  formOf,
  newVote,
  withNewOption,
  type DraftQuestion,
  type VoteDraft,
} from './voteDraft'

const written: VoteDraft = {
  name: '周五带什么',
  endTime: Date.now() + 60_000,
  questions: [
    {
      ...newVote().questions[0]!,
      content: '哪一种水果',
      options: withNewOption(withNewOption([])).map((option) => ({ ...option, text: `水果${option.name}` })),
    },
  ],
}
const asked = (news: Partial<DraftQuestion>): Partial<VoteDraft> => ({
  questions: [{ ...written.questions[0]!, ...news }],
})
const oneIsEmpty = withNewOption(written.questions[0]!.options)

it('no two options of a question share a name, also where one was removed and the vote was stored', () => {
  const three = oneIsEmpty
  const changed = withNewOption(three.filter(({ name }) => name !== 1))
  expect(changed.map(({ name }) => name)).toEqual([0, 2, 3])

  const form = formOf({ ...written, ...asked({ options: changed }) })
  expect(withNewOption(draftOf(form).questions[0]!.options).map(({ name }) => name)).toEqual([0, 2, 3, 4])
})

it.each<[Partial<VoteDraft>, string | undefined]>([
  [{}, undefined],
  [{ name: '  ' }, '请输入标题'],
  [{ name: '水果🍎' }, '暂不支持输入表情!'],
  [{ endTime: 0 }, '请选择截止日期'],
  [{ endTime: Date.now() - 1 }, '投票截止日期时间必须大于当前时间'],
  [asked({ content: ' ' }), '第1个问题,请输入内容'],
  [asked({ options: oneIsEmpty }), '第1个问题,请输入选项'],
  [asked({ options: oneIsEmpty.map((one) => ({ ...one, pictures: ['a.png'] })) }), undefined],
  [asked({ type: 2, maxChoice: 4 }), '第1个问题,选项不应该小于4项'],
  [asked({ type: 2, maxChoice: 0 }), undefined],
])('with %o it says %s', (news, message) => {
  expect(faultOf({ ...written, ...news })?.message).toBe(message)
})

it.each([
  { text: ' 甜度 <5 & "脆"', pictures: [], value: ' 甜度 &lt;5 &amp; &quot;脆&quot;' },
  { text: '苹果', pictures: ['upload/a.png'], value: '苹果<img src="upload/a.png" alt="">' },
])('$text travels as $value and comes back', ({ value, ...content }) => {
  expect(valueOf({ ...content, value: '' })).toBe(value)
  expect(contentOf(value)).toEqual(content)
})

it('what was formatted elsewhere stays as it is until its words change', () => {
  const value = '<p><a href="https://a.example">菜单</a></p>'
  expect(valueOf({ ...contentOf(value), value })).toBe(value)
  expect(valueOf({ ...contentOf(value), text: '新菜单', value })).toBe('新菜单')
})
