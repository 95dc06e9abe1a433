import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { startPlugin } from '@/commons/plugin'
import { jumpToUrl, targetOf } from './openLink'

vi.mock('@/commons/env', async (original) => ({ ...(await original<object>()), isBrowser: false }))
vi.mock('@/commons/plugin', () => ({ startPlugin: vi.fn() }))

const ownDomain = window._domain_
beforeAll(() => {
  window._domain_ = 'https://learn.example/app/share'
})
afterAll(() => {
  window._domain_ = ownDomain
})
beforeEach(() => {
  localStorage.setItem('save_cookie', 'authorization=Bearer__t1')
  vi.mocked(startPlugin).mockReset()
})

it.each([
  {
    link: 'https://learn.example/x/#/study/course/detail/7/6/true/3?entrance=4',
    target: { kind: 'course', id: '7', type: '6', isRequired: true, sourceId: '3' },
  },
  {
    link: 'https://h/#/study/course/detail/7/5/1',
    target: { kind: 'course', id: '7', type: '5', isRequired: true },
  },
  { link: 'https://h/#/study/subject/detail/8', target: { path: '/study/subject/detail/8' } },
  { link: 'https://h/?outTokenVal=1#/study/subject/detail/8', target: null },
  { link: 'https://h/#/exam/exam-detail/9?a=1', target: { kind: 'exam', id: '9', toBasic: true } },
  { link: 'https://h/#/exam/paper/9', target: { kind: 'exam', id: '9', from: 'train' } },
  { link: 'https://h/#/study/task/5', target: { path: '/workDetails/null/5?memberId=' } },
  { link: 'https://h/#/exam/research-activity/index/4', target: { path: '/activity/research/4/c1' } },
  {
    link: 'https://h/#/exam/research-activity/4/6',
    target: { kind: 'research', id: '4', businessId: '6', from: 'custom' },
  },
  { link: 'https://h/#/activity/gensee/detail/3', target: { kind: 'live', id: '3' } },
  { link: 'https://h/x?subjectId=88&sectionType=3', target: { subjectId: '88' } },
  { link: 'https://h/x?sectionType=3', target: null },
  { link: 'https://other.example/article', target: null },
])('$link means $target', ({ link, target }) => {
  expect(targetOf(link, 'c1')).toEqual(target)
})

it.each([
  {
    link: 'https://learn.example/link-pc/x?a=1',
    page: 'https://learn.example/link-app/x/t1?a=1',
    session: 'authorization=Bearer__t1',
  },
  {
    link: 'https://learn.example/link-pc/x',
    page: 'https://learn.example/link-app/x?token=Bearer__t1',
    session: 'authorization=Bearer__t1',
  },
  {
    link: 'https://other.example/link-pc/x?a=1',
    page: 'https://other.example/link-app/x?a=1',
    session: '',
  },
  {
    // A phone that read the raw text would go to other.example.
    link: 'https://learn.example\\@other.example/link-pc/x?a=1',
    page: 'https://learn.example/@other.example/link-app/x/t1?a=1',
    session: 'authorization=Bearer__t1',
  },
])('$link opens with the session only on a site that may have it', ({ link, page, session }) => {
  void jumpToUrl(link, { title: 'News', withSession: true })
  expect(startPlugin).toHaveBeenCalledWith(
    'visitUrl',
    expect.objectContaining({ params: [page, 'News', session] }),
  )
})

it('a link that the phone hands back is judged again', async () => {
  vi.mocked(startPlugin).mockImplementation((_action, call) => {
    call?.done?.('javascript://learn.example/%0aalert(1)' as never)
  })
  await expect(jumpToUrl('https://learn.example/x', { id: '7' })).resolves.toEqual({
    end: 'returned',
    id: '7',
  })
  expect(startPlugin).toHaveBeenCalledTimes(1)
})
