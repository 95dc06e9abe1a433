import { expect, it } from 'vitest'
import { compareVersions } from './appUpdate'

it.each([
  { published: '2.3.0', installed: '2.2.10', order: 'newer' },
  { published: '2.2.10', installed: '2.3.0', order: 'older' },
  { published: '2.2.5', installed: '2.2.5', order: 'same' },
  { published: '2.3', installed: '2.3.0', order: 'same' },
  { published: '2.3.1', installed: '2.3', order: 'newer' },
])('$published is $order beside $installed', ({ published, installed, order }) => {
  expect(Math.sign(compareVersions(published, installed))).toBe({ newer: 1, same: 0, older: -1 }[order])
})
