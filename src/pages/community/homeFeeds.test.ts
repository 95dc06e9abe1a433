import { beforeEach, expect, it } from 'vitest'
import { effectScope } from 'vue'
import { setGlobal } from '@/commons/root'
import { createCommunity } from '../../../demo/backend/areas/community/community'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useRecommended, type HomeFeed } from './homeFeeds'

const { backend, signInColleague } = useDemoBackend()

let feed: HomeFeed

beforeEach(() => {
  setGlobal({ currentUser: signInColleague() })
  feed = effectScope(true).run(useRecommended)!
})

const idsOf = ({ list }: HomeFeed): string[] => list.rows.value.map(({ id }) => id)

it('shows each post once, leaves out what was reported or has lost its post, and knows its end', async () => {
  const { posts, postOf, remarks, isRead } = backend().demo.of(createCommunity)
  posts.splice(60)
  remarks.splice(
    0,
    Infinity,
    remarks.find((remark) => !postOf(remark))!,
  )
  // A whole page of them, too.
  for (const at of [3, 4, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29]) posts[at]!.accuseStatus = 1
  const readable = posts.filter((post) => isRead(post) && !post.accuseStatus).map(({ id }) => id)

  while (!feed.list.isAtEnd.value) await feed.list.loadMore()
  const shown = idsOf(feed)
  expect(shown.filter((id) => !id.startsWith('topics'))).toEqual(readable)
  expect(shown.indexOf('topics-1')).toBe(40)

  // Closing the block takes no post with it.
  feed.list.rows.value = feed.list.rows.value.filter(({ id }) => id !== 'topics-1')
  expect(idsOf(feed)).toEqual(readable)
})

it('posts wait a moment for the experts above them, and late experts for the next time', async () => {
  let arrive = (): void => undefined
  const until = new Promise<void>((resolve) => (arrive = resolve))
  backend().controls.trouble({ path: 'active-experts', until, times: 1 })
  await feed.list.reload()
  expect(feed.list.rows.value.length).toBeGreaterThan(0)
  arrive()
  expect(feed.experts.value).toEqual([])
  await feed.list.reload()
  expect(feed.experts.value.length).toBeGreaterThan(0)
})
