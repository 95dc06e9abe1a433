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
import { addFollow, deleteFollow } from './follows'
import { getFollowContentDatas } from './mine'
import { allDynamic, askSendMessage } from './posts'
import { followCodes, type PostKind, type Slice } from './records'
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

const answer = (questionId: string) =>
  askSendMessage({ questionId, content: '<p>好问题</p>', contentText: '好问题' })

/** Gives what takes one of them back. */
async function followPosts(): Promise<(id: string) => Promise<void>> {
  const follows = new Map<string, string>()
  for (const { businessId, businessType } of (await allDynamic({ start: 0, pageSize: 50 })).items)
    if (businessType < 4)
      follows.set(businessId, await addFollow(businessId, followCodes[businessType as PostKind]))
  return (id) => deleteFollow(follows.get(id)!)
}

it.each([
  {
    what: 'question that waits for an expert',
    fetchPart: (part: Slice) =>
      getProfileExpertList('waitMyDiscuss', { ...part, expertId: 'expert-member-teacher' }),
    begin: () => answer,
  },
  {
    what: 'question that waits in a topic',
    fetchPart: (part: Slice) => getTopicWaitReply({ ...part, topicId: 'topic-store' }),
    begin: () => answer,
  },
  { what: 'followed post', fetchPart: getFollowContentDatas, begin: followPosts },
])('no $what is jumped over when others leave the list', async ({ fetchPart, begin }) => {
  signInColleague()
  const takeOut = await begin()
  const listed = (await fetchPart({ start: 0, pageSize: 1000 })).items.map(({ id }) => id)
  expect(listed.length).toBeGreaterThan(30)
  const list = usePagedList((page, pageSize) => fetchPart({ start: (page - 1) * pageSize, pageSize }))
  await list.loadMore()
  await list.loadMore()
  for (const id of listed.slice(0, 10)) await takeOut(id)
  while (!list.isAtEnd.value) await list.loadMore()
  expect(list.rows.value.map(({ id }) => id)).toEqual(listed)
})
