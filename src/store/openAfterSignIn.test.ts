import { expect, it } from 'vitest'
import { itemOfPath } from './openAfterSignIn'

it.each([
  { path: '/study/course/detail/7', item: { kind: 'course', id: '7' } },
  {
    path: '/study/course/detail/7/6/true?entrance=4',
    item: { kind: 'course', id: '7', type: '6', isRequired: true },
  },
  { path: '/study/course/detail/7/5/1', item: { kind: 'course', id: '7', type: '5', isRequired: true } },
  { path: '/study/subject/detail/8?subjectType=3', item: { kind: 'subject', id: '8' } },
  { path: '/activity/research/42/0', item: { kind: 'research', id: '42', businessId: '0' } },
  { path: '/activity/research/list', item: null },
  { path: '/activity/research/answer/42/0', item: null },
  { path: '/activity/gensee/5', item: { kind: 'live', id: '5' } },
  { path: '/activity/gensee/list/0', item: null },
  { path: '/activity/gensee/create/0', item: null },
  { path: '/lottery/0/9', item: { kind: 'lottery', id: '9' } },
  { path: '/classdetails/3', item: { kind: 'class', id: '3' } },
  { path: '/study/course/index?from=x', item: null },
])('$path leads to $item', ({ path, item }) => {
  expect(itemOfPath(path)).toEqual(item)
})
