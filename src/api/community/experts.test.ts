import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { usePagedList } from '@/commons/lists/usePagedList'
import {
  activeExpert,
  expertList,
  getGroomExpertNumberUrl,
  getMySubscribe,
  getProfileExpertList,
} from './experts'
import { askSendMessage } from './posts'
import type { Slice } from './records'
import { getTopicWaitReply } from './topics'

const { backend, signInColleague } = useDemoBackend()

it.each([
  { path: 'active-experts', list: () => activeExpert(10) },
  { path: 'expert/recommends', list: () => getGroomExpertNumberUrl(9) },
  {
    path: 'expert-page-merge',
    list: async () => (await expertList({ page: 1, pageSize: 10, topicTypeId: '' })).items,
  },
  { path: 'my-subscription', list: async () => (await getMySubscribe({ page: 1, pageSize: 10 })).items },
])('$path leaves out experts who have left the firm', async ({ path, list }) => {
  signInColleague()
  const experts = [
    { id: 'gone', member: null },
    { id: 'here', member: { id: 'colleague-1', fullName: '吴海峰' } },
  ]
  const isPage = !/active|recommends/.test(path)
  backend().controls.trouble({
    path,
    body: JSON.stringify(isPage ? { items: experts, recordCount: 2 } : experts),
  })
  expect((await list()).map(({ id }) => id)).toEqual(['here'])
})

it.each([
  {
    where: 'for an expert',
    fetchPart: (part: Slice) =>
      getProfileExpertList('waitMyDiscuss', { ...part, expertId: 'expert-member-teacher' }),
  },
  {
    where: 'in a topic',
    fetchPart: (part: Slice) => getTopicWaitReply({ ...part, topicId: 'topic-store' }),
  },
])('no question that waits $where is jumped over when others are answered', async ({ fetchPart }) => {
  signInColleague()
  const waiting = (await fetchPart({ start: 0, pageSize: 1000 })).items.map(({ id }) => id)
  expect(waiting.length).toBeGreaterThan(30)
  const list = usePagedList((page, pageSize) => fetchPart({ start: (page - 1) * pageSize, pageSize }))
  await list.loadMore()
  await list.loadMore()
  for (const questionId of waiting.slice(0, 10))
    await askSendMessage({ questionId, content: '<p>好问题</p>', contentText: '好问题' })
  while (!list.isAtEnd.value) await list.loadMore()
  expect(list.rows.value.map(({ id }) => id)).toEqual(waiting)
})
