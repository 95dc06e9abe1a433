import { expect, it, vi } from 'vitest'
import { openScreen } from '@/commons/navigation/screens'
import { openSearch } from './openSearch'

vi.mock('@/commons/navigation/screens', () => ({ openScreen: vi.fn() }))

it.each([
  { type: 'subject', title: '专题', tabs: { special: '专题' } },
  { type: 'course', title: '50% A&B #1', tabs: { course: '50% A&B #1' } },
  { type: 'ask', title: '社区', tabs: { question: '内容', article: '内容', topic: '话题', expert: '专家' } },
])('the search for $type opens with its tabs', ({ type, title, tabs }) => {
  openSearch(type, title)
  const [, values, way] = vi.mocked(openScreen).mock.lastCall as unknown as [
    string,
    { type: string },
    { query: { titleParams: string } },
  ]
  expect(values.type).toBe(type)
  expect(JSON.parse(way.query.titleParams)).toEqual(tabs)
})
