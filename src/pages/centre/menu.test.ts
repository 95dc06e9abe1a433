/*
 * Checks which groups and entries `menuOf` leaves to a learner, and in what order. Small builders
 * make entries that are shown unless told otherwise, and `shown` reduces the result to entry ids,
 * so each case states only the rights and fields that matter to it.
 */
import { expect, it } from 'vitest'
import type { MenuEntry, MenuGroup } from '@/api/centre/profile'
import { menuOf, type Rights } from './menu'

const entry = (id: string, more: Partial<MenuEntry> = {}): MenuEntry => ({
  id,
  name: id,
  isShow: true,
  ...more,
})
const group = (id: string, childs: MenuEntry[], more: Partial<MenuGroup> = {}): MenuGroup => ({
  id,
  name: id,
  isShow: true,
  childs,
  ...more,
})
/**
 * No role has been answered yet, which is not the same as a role answered with false.
 */
const nobody: Rights = { roles: {}, hasBoards: false, isShowPellow: false }

function shown(groups: MenuGroup[], rights: Partial<Rights> = {}): string[] {
  return menuOf(groups, { ...nobody, ...rights }).groups.flatMap(({ childs = [] }) =>
    childs.map(({ id }) => id),
  )
}

it('groups and entries stand in the firm’s order, adverts only while they run', () => {
  // Group 2 loses its only entry and goes with it. In group 4 a sort of 0 counts as 0.1, so `4-1`
  // with 0.05 comes first. Numbers may arrive as text, and `5-0` falls out for its status.
  const groups = [
    group('4', [entry('4-0', { sort: 0 }), entry('4-1', { sort: '0.05' })], { sort: 9 }),
    group('5', [entry('5-0', { status: 0 }), entry('5-1', { status: '1' })], { sort: '10' }),
    group('1', [entry('1-0', { sort: 2 }), entry('1-1', { sort: 1 }), entry('1-2', { isShow: false })], {
      sort: 1,
    }),
    group('2', [entry('2-0', { isShow: false })], { sort: 2 }),
  ]
  expect(shown(groups)).toEqual(['1-1', '1-0', '4-1', '4-0', '5-1'])
})

it.each([
  { isShow: true, tasks: 'Tasks' },
  { isShow: false, tasks: '' },
])('group 0 is the switch of the open tasks: $isShow', ({ isShow, tasks }) => {
  // Group 0 gives only its title, and never appears among the groups.
  expect(menuOf([group('0', [], { name: 'Tasks', isShow })], nobody)).toEqual({ tasks, groups: [] })
})

// With no answers the firm's `isShow` decides. Once there are some, at least one must be true or
// the whole group goes. A role without an answer, like `expert` in the last row, still follows
// `isShow`.
it.each<{ rights: Partial<Rights>; entries: string[] }>([
  { rights: {}, entries: ['team', 'expert', 'plain'] },
  { rights: { roles: { supervisor: false, expert: false } }, entries: ['plain'] },
  { rights: { roles: { supervisor: true, expert: false } }, entries: ['team', 'plain'] },
  { rights: { roles: { supervisor: true } }, entries: ['team', 'expert', 'plain'] },
])('duties with $rights: $entries', ({ rights, entries }) => {
  const team = entry('team', { key: 'wodexiashu' })
  const expert = entry('expert', { key: 'woshizhuanjia' })
  const duties = group('6', [team, expert], { key: 'profileMyRole' })
  expect(shown([duties, group('1', [entry('plain')])], rights)).toEqual(entries)
})

it.each<{ one: MenuEntry; without: Partial<Rights>; given: Partial<Rights> }>([
  { one: entry('4-2'), without: {}, given: { hasBoards: true } },
  { one: entry('1-8', { url: '/profile/mypellow' }), without: {}, given: { isShowPellow: true } },
  { one: entry('2-3', { url: '/game' }), without: { isGameOff: true }, given: {} },
  { one: entry('2-5'), without: { outsidePlatform: '2' }, given: { outsidePlatform: '3' } },
])('$one.id is only for whom $given holds', ({ one, without, given }) => {
  // The group for roles has to be there: without one, `2-5` would follow `isShow` alone, whatever
  // `outsidePlatform` says.
  const groups = [group('1', [one]), group('6', [entry('duty')], { key: 'profileMyRole' })]
  expect(shown(groups, without)).not.toContain(one.id)
  expect(shown(groups, given)).toContain(one.id)
})
