import { expect, it } from 'vitest'
import { operationsAt, type Facts, type Place } from './operations'

const stranger: Facts = {
  isOwn: false,
  isManager: false,
  isPost: true,
  isQuestion: true,
  isApproved: true,
  isOpen: true,
  isClosed: false,
  isAnswered: false,
  isOthersFollow: false,
}
const author = { isOwn: true }
const manager = { isManager: true }
const closed = { isOpen: false, isClosed: true }
const answered = { isAnswered: true }
const discussion = { isPost: false, isQuestion: false, isOpen: false }

it.each<[Place, Partial<Facts>, string]>([
  ['home', {}, 'report'],
  ['home', author, 'close delete edit'],
  ['home', { ...author, ...answered }, 'close edit'],
  // Whoever closes their own post can't open it again.
  ['home', { ...author, ...closed }, 'delete edit'],
  ['home', { ...manager, ...closed, ...answered }, 'report reopen'],
  ['home', { ...manager, ...discussion, ...answered }, 'report delete'],
  ['detail', manager, 'essence report close delete'],
  ['detail', { ...manager, ...discussion }, 'essence top report delete'],
  ['detail', { ...author, ...discussion }, 'delete'],
  ['topic', { ...manager, ...answered }, 'essence report close delete'],
  ['expert', author, ''],
  ['expert', { ...manager, ...answered }, 'report close'],
  ['ownExpert', author, ''],
  ['ownExpert', { ...author, isQuestion: false }, 'close delete edit'],
  // Posts of others that wait for the expert's word.
  ['ownExpert', { isQuestion: false }, 'report'],
  ['followed', author, 'close delete'],
  ['followed', { ...manager, isOthersFollow: true }, 'report'],
  ['own', { ...author, ...closed }, 'delete edit'],
])('%s, %o: %s', (place, facts, offered) => {
  expect(operationsAt(place, { ...stranger, ...facts }).join(' ')).toBe(offered)
})
