import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { postSubscribeSubmit } from '@/api/community/experts'
import { getFollowMyArticleDatas } from '@/api/community/mine'
import { allDynamic, getQuestionDetailsUrl, setArticle } from '@/api/community/posts'
import { entryOfQuestion, type AskFeedItem, type AskQuestionRecord } from '@/api/community/records'
import { getGroomTopicNumberUrl, getTopicSquareDetail } from '@/api/community/topics'
import { followTopic, unfollowTopic } from '@/api/topics'
import { usePagedList } from '@/commons/lists/usePagedList'
import { setGlobal } from '@/commons/root'
import { request } from '@/commons/request'
import { toggleMark } from '@/commons/toggleMark'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useAskStore } from './ask'

const { backend, signInColleague } = useDemoBackend()

let ask: ReturnType<typeof useAskStore>
let entry: AskFeedItem

const readFeed = async (): Promise<AskFeedItem> =>
  (await ask.readEntries(() => allDynamic({ start: 0, pageSize: 10 }))).items[1]!

/** What comes at the same moment is a double tap. */
let clock = 0
const waitAMoment = (): unknown => (clock += 1000)
vi.spyOn(performance, 'now').mockImplementation(() => clock)

beforeEach(async () => {
  waitAMoment()
  setGlobal({ currentUser: signInColleague() })
  ask = useAskStore()
  entry = await readFeed()
})

it('a like shows at once, in every list, and a list that was asked for earlier does not undo it', async () => {
  const likes = entry.question.praiseNum!
  const outdated = JSON.stringify(
    await request.get('api/v1/ask-bar/trend/scroll/recommend', { start: 0, pageSize: 10 }),
  )
  let arrive = (): void => undefined
  const until = new Promise<void>((resolve) => (arrive = resolve))
  backend().controls.trouble({ path: 'recommend', until, body: outdated, times: 1 })
  const late = readFeed()

  const liking = ask.togglePraise(entry)
  expect(entry.question.praiseNum).toBe(likes + 1)
  expect(await ask.togglePraise(entry)).toBeUndefined()
  expect(await liking).toBe('added')
  arrive()
  expect((await late).question).toMatchObject({ praiseNum: likes + 1, praise: { id: expect.any(String) } })
  backend().controls.trouble({ path: 'recommend', body: outdated, times: 1 })
  for (const _ of ['from an older copy', 'as it is'])
    expect((await readFeed()).question.praiseNum).toBe(likes + 1)
  expect(await ask.togglePraise(entry)).toBeUndefined()
  waitAMoment()
  expect(await ask.togglePraise(entry)).toBe('removed')
  expect(entry.question.praiseNum).toBe(likes)
})

it('whoever takes a like back before it has arrived has none, and is told so', async () => {
  const likes = entry.question.praiseNum!
  const liking = ask.togglePraise(entry)
  waitAMoment()
  // With a double tap.
  for (const _ of [1, 2]) expect(await ask.togglePraise(entry)).toBeUndefined()
  expect(entry.question).toMatchObject({ praiseNum: likes, praise: { id: null } })
  expect(await liking).toBe('removed')
  expect(await getQuestionDetailsUrl(entry.question.id)).toMatchObject({ praiseNum: likes, praise: {} })
  expect(entry.question).toMatchObject({ praiseNum: likes, praise: { id: null } })
})

it('what was struck out, or deleted by somebody else, leaves the lists', async () => {
  const items = [{ id: 'struck', accuseStatus: 1 }, { id: 'read' }]
  const page = await ask.readPage('discuss', async () => ({ items, recordCount: 2 }))
  expect(page).toMatchObject({ items: [{ id: 'read' }], delivered: 2 })

  const { id } = entry.question
  backend().controls.trouble({ path: id, status: 404, times: 1 })
  await expect(ask.readQuestion(id)).rejects.toThrow()
  expect(ask.lastDeleted).toBe(id)
  expect((await readFeed()).id).not.toBe(id)
})

it('a paid post can be read as soon as the learner has subscribed', async () => {
  const isPaid = ({ needSubscription }: AskQuestionRecord): boolean => needSubscription === 1
  const paid = await ask.readQuestion('post-20')
  expect(isPaid(paid)).toBe(true)
  await postSubscribeSubmit(paid.expert!.id)
  expect(isPaid(await ask.readQuestion(paid.id))).toBe(false)
})

it('what comes along with a discussion says nothing of the learner’s own like', async () => {
  await ask.togglePraise(entry)
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000)
  onTestFinished(vi.mocked(Date.now).mockRestore)
  const { id, type, title } = entry.question
  const question = { id, type, title, praise: { id: null }, attention: { id: null } }
  const items = [{ id: 'said', businessType: 4, question, discuss: { id: 'said' } }]
  backend().controls.trouble({ path: 'recommend', body: JSON.stringify({ items, recordCount: 1 }), times: 1 })
  await ask.readEntries(() => allDynamic({ start: 0, pageSize: 10 }))
  expect(entry.question.praise).toEqual({ id: expect.any(String) })
})

it('a refused like is put right; one whose answer was lost stands', async () => {
  const { praiseNum } = entry.question
  ask.hasAnswered({ questionId: entry.question.id }, { id: 'own' })
  backend().controls.trouble({ path: 'ask-bar/praise', status: 400, times: 1 })
  await expect(ask.togglePraise(entry)).rejects.toThrow()
  expect(entry.question).toMatchObject({ praiseNum, praise: {} })

  waitAMoment()
  backend().controls.trouble({ path: 'ask-bar/praise', cut: 'answer', times: 1 })
  expect(await ask.togglePraise(entry)).toBe('added')
  expect(entry.question.praiseNum).toBe(praiseNum! + 1)
  waitAMoment()
  expect(await ask.togglePraise(entry)).toBe('removed')
})

it('what was closed or deleted counts, though the answer was lost', async () => {
  await expect(ask.remove(entry)).rejects.toThrow()
  expect(ask.deleted[entry.id]).toBeUndefined()

  await setArticle({ title: '盘点', content: '', contentTxt: '', topics: [] })
  const [listed] = (await getFollowMyArticleDatas({ page: 1, pageSize: 1 })).items
  const id = listed!.id
  const own = entryOfQuestion(await ask.readQuestion(id))
  const loseAnswer = (): void => backend().controls.trouble({ path: id, cut: 'answer', times: 1 })
  // Whoever closes something is told so: where nothing is said, nothing has happened.
  backend().controls.trouble({ path: 'question/close', body: '', times: 1 })
  await expect(ask.close(own)).rejects.toThrow()
  expect(own.question.status).toBe(0)
  loseAnswer()
  await ask.close(own)
  expect(own.question.status).toBe(1)
  loseAnswer()
  await ask.remove(own)
  expect(ask.lastDeleted).toBe(id)
  // The learner may have tried again before anybody could look.
  await ask.remove(own)
})

it.each([
  { what: 'a post', code: '3' },
  { what: 'an expert', code: '1' },
])('follows $what by its own id', async ({ code }) => {
  const id = code === '1' ? 'expert-colleague-1' : entry.question.id
  const shelf = code === '1' ? 'expert' : 'question'
  if (code === '1') await ask.readExpert(id)
  expect(await ask.toggleFollow({ shelf, id })).toBe('added')
  const { body } = backend()
    .controls.received()
    .findLast(({ method }) => method === 'POST')!
  expect(body).toMatchObject({ businessId: id, businessType: code })
  expect(ask.records[shelf][id]?.attention?.id).toBeTruthy()
})

it('a follow right after a like counts by itself, also where the like is refused', async () => {
  backend().controls.trouble({ path: 'ask-bar/praise', status: 400, times: 1 })
  const liking = ask.togglePraise(entry)
  const following = ask.toggleFollow({ shelf: 'question', id: entry.question.id })
  await expect(liking).rejects.toThrow()
  expect(await following).toBe('added')
  expect(entry.question.praise?.id).toBeFalsy()
  expect(entry.question.attention?.id).toBeTruthy()
})

it('a follow is given up only once the platform has it no more', async () => {
  const topic = { shelf: 'topic', id: 'topic-customer' } as const
  const follows = 'api/v1/ask-bar/attention'
  const followOnPlatform = async (): Promise<string | undefined> =>
    (await request.get<{ id: string }>(`${follows}/is-attention`, { businessId: topic.id }))?.id
  await ask.readTopic(topic.id)
  await ask.toggleFollow(topic)

  // Without a network, it stands as it was.
  waitAMoment()
  backend().controls.trouble({ path: 'api/', cut: true })
  await expect(ask.toggleFollow(topic)).rejects.toThrow()
  backend().controls.calm()
  expect(ask.records.topic[topic.id]?.attention?.id).toBe(await followOnPlatform())

  // On another phone it was given up, and begun anew.
  await request.delete(`${follows}/${await followOnPlatform()}`)
  await request.post(follows, { businessId: topic.id, businessType: 2 })
  waitAMoment()
  await expect(ask.toggleFollow(topic)).rejects.toThrow()
  waitAMoment()
  backend().controls.trouble({ path: follows, method: 'DELETE', cut: 'answer', times: 1 })
  expect(await ask.toggleFollow(topic)).toBe('removed')
  expect(await followOnPlatform()).toBe('0')
})

it.each(['known', 'new'])(
  'a topic that was followed on the home page is followed on its own (%s)',
  async (is) => {
    const id = 'topic-customer'
    if (is === 'known') await ask.readTopic(id)
    let followId: string | null = null
    await toggleMark(`follow topic ${id}`, {
      idNow: () => followId,
      show: (id) => (followId = id),
      add: () => followTopic(id),
      remove: unfollowTopic,
    })
    expect((await ask.askForTopic(id).follow).attention).toEqual({ id: followId })
  },
)

it('a topic that was followed where its followers aren’t counted tells all of them on its own page', async () => {
  const id = 'topic-customer'
  const [topic] = (await getGroomTopicNumberUrl({ page: 1, pageSize: 20 })).filter((one) => one.id === id)
  ask.share('topic', topic!, Date.now())
  await ask.toggleFollow({ shelf: 'topic', id })
  const { watchedCount } = await getTopicSquareDetail(id)
  expect(watchedCount).toBeGreaterThan(1)
  expect(await ask.readTopic(id)).toMatchObject({ watchedCount })
})

it('the discussions that are read right after one was put on top are read once more', async () => {
  const list = usePagedList(async () => ({ items: [{ id: 'said' }], recordCount: 1 }))
  ask.set('discuss', 'said', { topStatus: 1 })
  await list.reload()
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 4000)
  onTestFinished(vi.mocked(Date.now).mockRestore)
  expect(list.isOld()).toBe(true)
})
