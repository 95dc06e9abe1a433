/*
 * Checks itemOf with a table of entries, whose type may be text or a number. A subject or class
 * turns into an outside item by its subjectType or its address, and the unlisted type 8 gives
 * null.
 */
import { expect, it } from 'vitest'
import { itemOf } from './common'

const id = '8'

it.each([
  { business: { type: '7', id }, item: { kind: 'exam', id } },
  { business: { type: 2, id }, item: { kind: 'subject', id } },
  { business: { type: 2, id, subjectType: 3, url: 'u' }, item: { kind: 'outside', id, url: 'u' } },
  {
    business: { type: 5, id, url: 'https://x.example/resource-auth/8' },
    item: { kind: 'outside', id, url: 'https://x.example/resource-auth/8' },
  },
  // A course keeps its own entry check wherever its page lies.
  { business: { type: 1, id, subjectType: 3 }, item: { kind: 'course', id } },
  { business: { type: 8, id }, item: null },
])('a task of type $business.type leads to $item.kind', ({ business, item }) => {
  expect(itemOf(business)).toEqual(item)
})
