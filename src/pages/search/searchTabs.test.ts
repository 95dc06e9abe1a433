/*
 * Checks which tabs the search shows, in which order, and what they search through.
 */
import { expect, it } from 'vitest'
import { scopeOf, tabsOf, titlesOf } from './searchTabs'

// An empty title falls back to the name of its kind, and 'article' is dropped because no kind has
// that scope.
it.each([
  { type: 'all', titles: { question: '', course: '好课' }, names: '全部 好课 Murmel', scope: '0,1,9' },
  { type: 'ask', titles: { question: '问', article: '文', topic: '', expert: '' }, scope: '9,10,11' },
  { type: 'course', titles: {}, scope: '0, -1' },
])('$type searches through $scope', ({ type, titles, names, scope }) => {
  const tabs = tabsOf(type, titles)
  expect(scopeOf(tabs, 0)).toBe(scope)
  if (names) expect(tabs.map(({ name }) => name).join(' ')).toBe(names)
  expect(scopeOf(tabs, 9)).toBe('9')
})

// The last two parse well but aren't objects; just the tab for everything remains.
it.each([undefined, '{"course":', 'null', '7'])(
  'an address with the titles %s searches all the same',
  (text) => {
    expect(tabsOf('all', titlesOf(text))).toHaveLength(1)
  },
)
