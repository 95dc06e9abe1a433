import { expect, it } from 'vitest'
import { inOrder, sentenceOf } from './ruleSentence'

it.each([
  { ruleKey: 'lib_download', descThird: 'c', reads: 'a10b2c' },
  { ruleKey: 'lib_upload', descThird: 'c', reads: 'a2b10c' },
  { ruleKey: 'lib_upload', descThird: '', reads: 'a2b' },
])('$ruleKey reads $reads', ({ reads, ...rule }) => {
  expect(sentenceOf({ ...rule, descFirst: 'a', descSecond: 'b', ruleNum: 10, ruleScore: 2 }).join('')).toBe(
    reads,
  )
})

it('groups stand in their order, and only those that learners know', () => {
  const groups = ['other', 'study', 'secret', 'comment'].map((aspectType) => ({
    aspectType,
    aspectDesc: '',
    ruleList: [],
  }))
  expect(inOrder(groups).map(({ aspectType }) => aspectType)).toEqual(['comment', 'study', 'other'])
})
