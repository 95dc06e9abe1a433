import { expect, it, vi } from 'vitest'
import { openPath } from '@/commons/navigation/screens'
import { itemOfAddress, openAddress } from './itemOfAddress'

vi.mock('@/commons/navigation/screens', async (load) => ({ ...(await load<object>()), openPath: vi.fn() }))

it.each([
  { address: '/study/course/detail/7', target: { kind: 'course', id: '7' } },
  {
    address: '/study/course/detail/7/6/true?entrance=4',
    target: { kind: 'course', id: '7', type: '6', isRequired: true },
  },
  {
    address: 'https://learn.example/x/#/study/course/detail/7/5/1/3?entrance=4',
    target: { kind: 'course', id: '7', type: '5', isRequired: true, sourceId: '3' },
  },
  { address: '/study/course/detail/check-handbook&from=a', target: { kind: 'course', id: 'check-handbook' } },
  { address: '/study/subject/detail/8?subjectType=3', target: { kind: 'subject', id: '8' } },
  { address: '/activity/basic/exam/9', target: { kind: 'exam', id: '9', from: 'qrcode', toBasic: true } },
  { address: '/activity/research/42/0', target: { kind: 'research', id: '42', businessId: '0' } },
  { address: '/activity/gensee/5', target: { kind: 'live', id: '5' } },
  { address: '/lottery/0/9', target: { kind: 'lottery', id: '9' } },
  { address: '/classdetails/3', target: { kind: 'class', id: '3' } },
  { address: '/match/detail/4', target: { kind: 'competition', id: '4' } },
  {
    address: '/match/worksDetail/6?isJudges=1',
    target: { kind: 'work', id: '6', isEntry: false, isJudged: true },
  },
  {
    address: '/match/worksDetail/6%231?type=1',
    target: { kind: 'work', id: '6#1', isEntry: true, isJudged: false },
  },

  { address: 'https://h/#/exam/exam-detail/9?a=1', target: { kind: 'exam', id: '9', toBasic: true } },
  { address: 'https://h/#/exam/paper/9', target: { kind: 'exam', id: '9', from: 'train' } },
  { address: 'https://h/#/ask/question/detail/q', target: { kind: 'question', id: 'q', type: '5' } },
  { address: 'https://h/#/exam/mark-paper/9', target: { path: '/activity/exam-markpaper/9' } },
  { address: 'https://h/#/study/task/x/5', target: { path: '/workDetails/null/5?memberId=' } },
  { address: 'https://h/#/exam/research-activity/index/4', target: { path: '/activity/research/4/c1' } },
  {
    address: 'https://h/#/exam/research-activity/4/6',
    target: { kind: 'research', id: '4', businessId: '6', from: 'custom' },
  },
  { address: 'https://h/#/activity/gensee/detail/3', target: { kind: 'live', id: '3' } },
  ...['6#1', '6%231'].map((id) => ({
    address: `https://h/#/microclass/works/detail/${id}`,
    target: { kind: 'work', id: '6#1', isEntry: true, isJudged: false },
  })),
  { address: 'https://h/#/train-new/class-detail/3', target: { kind: 'class', id: '3' } },
  { address: 'https://h/#/train-new/putforward/3', target: { path: '/class/report/3' } },
])('$address stands for $target', ({ address, target }) => {
  expect(itemOfAddress(address, 'c1')).toEqual(target)
})

it.each([
  '/study/course/index?from=x',
  '/activity/research/list',
  '/activity/research/answer/42/0',
  '/activity/gensee/list/0',
  '/activity/gensee/create/0',
  '/activity/exam/answer-paper/9?a=1',
  'https://h/#/activity/gensee/detail/',
  'https://other.example/article',
])('%s is no item', (address) => expect(itemOfAddress(address)).toBeNull())

it.each([
  { path: '/study/course/index&from=a&b=c', opens: '/study/course/index?from=a&b=c' },
  { path: '/study/CoursePDF/7/Q&A.pdf', opens: '/study/CoursePDF/7/Q&A.pdf' },
])('$path opens $opens', async ({ path, opens }) => {
  await openAddress(path)
  expect(openPath).toHaveBeenLastCalledWith(opens)
})
