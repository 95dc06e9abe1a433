/*
 * Checks the lists of discussions and replies, and the publishing of remarks, against a demo
 * backend that can be told to fail, cut off or hold back requests. The tests also reach into its
 * data, to see what has really been stored and to change it without the app knowing. The lists run
 * in detached effect scopes, as no component is there to own their watchers.
 */
import { beforeEach, expect, it } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { listedDiscuss, type AskQuestionRecord } from '@/api/community/records'
import { setGlobal } from '@/commons/root'
import { useAskStore } from '@/store/community/ask'
import { createCommunity } from '../../../demo/backend/areas/community/community'
import { useDemoBackend } from '../../../tests/demoBackend'
import { askStrings } from './i18n'
import { publishRemark } from './publishRemark'
import { remarkOf, useDiscussions, useReplies } from './remarks'

const { backend, signInColleague } = useDemoBackend()
const words = (contentText: string): { content: string; contentText: string } => ({
  content: `<p>${contentText}</p>`,
  contentText,
})

beforeEach(() => setGlobal({ currentUser: signInColleague() }))

it('after a deletion the rest of the discussions come, each once', async () => {
  const list = effectScope(true).run(() => useDiscussions(() => 'question-1'))!
  await list.reload()
  expect(list.rows.value).toHaveLength(50)

  // Deleting a row of the first page moves all later ones up by one on the platform. Pages that
  // are merely counted on would then skip one: 57 discussions less the deleted one must give 56
  // different ids.
  const { id } = list.rows.value[7]!
  backend().demo.of(createCommunity).deleteRemark(id)
  // The backend was changed directly, so the store has to be told by hand.
  useAskStore().lastDeleted = id
  while (!list.isAtEnd.value) await list.loadMore()
  const ids = list.rows.value.map((said) => said.id)
  expect(ids).toHaveLength(56)
  expect(new Set(ids).size).toBe(56)
})

it('what the learner says stands in the list at once, though that can’t be read again', async () => {
  const post = effectScope(true).run(() => useDiscussions(() => 'question-1'))!
  const discussion = effectScope(true).run(() => useReplies(() => 'question-1-discuss-1'))!
  // Both lists must be loaded first: a remark isn't put into a list that is still loading.
  await Promise.all([post.reload(), discussion.reload()])
  for (const path of ['bar/discuss?', 'discuss/reply?'])
    backend().controls.trouble({ method: 'GET', path, cut: true })
  await publishRemark({ questionId: 'question-1' }, words('先关阀门'))
  await publishRemark({ questionId: 'question-1', discussId: 'question-1-discuss-1' }, words('多久？'))
  // Lets the watchers start the refresh. Without this the poll could see that nothing is loading
  // before anything has begun.
  await nextTick()
  await expect.poll(() => post.isLoading.value || discussion.isLoading.value).toBe(false)
  // A new discussion goes below those that are pinned, a new reply to the very end.
  const firstUsual = post.rows.value.find(({ topStatus }) => !Number(topStatus))
  expect(firstUsual).toMatchObject({ contentText: '先关阀门', createMember: { fullName: '林晓雯' } })
  expect(discussion.rows.value.at(-1)).toMatchObject({ contentText: '多久？' })
})

it('a discussion keeps its pictures, though the list of own answers names it as what it belongs to', () => {
  const said = { id: '7', content: '<p>看图<img src="a.png"></p>', contentText: '看图' }
  const question = { id: 'q' } as AskQuestionRecord
  // Here discussId equals the id of the text itself, which must not turn it into a reply: remarkOf
  // would then show the plain words and lose the picture.
  const { discuss } = listedDiscuss({ ...said, discussId: '7', question, type: 1 })
  expect(remarkOf(discuss!).content).toBe(said.content)
  const { discuss: reply } = listedDiscuss({ ...said, discussId: '8', question, type: 2 })
  expect(remarkOf(reply!).content).toBe(said.contentText)
})

it('the first answer stands at once, and brings those that colleagues have given meanwhile', async () => {
  const { remarks, repliesTo } = backend().demo.of(createCommunity)
  const discussion = remarks.find((remark) => !remark.discussId && !repliesTo(remark).length)!
  const { id: discussId, postId: questionId } = discussion
  const list = effectScope(true).run(() => useReplies(() => discussId))!
  await list.reload()
  expect(list.status.value).toBe('empty')

  // Stored behind the back of the list, which still believes that it is empty.
  remarks.push({ ...discussion, id: 'meanwhile', discussId, words: '我们也是' })
  const said = (): unknown[] => list.rows.value.map(({ contentText }) => contentText)
  let answer = (): void => undefined
  // The executor runs at once, so answer is the real resolver by the time it is called below.
  const until = new Promise<void>((resolve) => (answer = resolve))
  backend().controls.trouble({ method: 'GET', path: 'discuss/reply?', until })
  await publishRemark({ questionId, discussId }, words('多久？'))
  await nextTick()
  // The refresh still hangs, so this row can only come from the store.
  expect(said()).toEqual(['多久？'])
  answer()
  await expect.poll(said).toEqual(['我们也是', '多久？'])
})

it.each([
  { text: '这里可以代刷', isClosed: false, told: askStrings.askContentError.replace('{0}', '代刷') },
  { text: '我也想知道', isClosed: true, told: askStrings.askContentClosed },
])('"$text" is not published: $told', async ({ text, isClosed, told }) => {
  const { posts, remarks } = backend().demo.of(createCommunity)
  // The status becomes 1 for the closed post and 0 for the open one, where only the forbidden word
  // stands in the way.
  posts[2]!.status = Number(isClosed)
  const before = remarks.length
  await expect(publishRemark({ questionId: posts[2]!.id }, words(text))).rejects.toThrow(told)
  expect(remarks).toHaveLength(before)
})

it.each(['明白了', '请审核这一句'])(
  '"%s" counts as said once it is, though the same was said before',
  async (text) => {
    const { remarks } = backend().demo.of(createCommunity)
    const { trouble } = backend().controls
    const path = 'ask-bar/'
    for (const about of [{ questionId: 'question-1' }, { discussId: 'question-1-discuss-1' }]) {
      await publishRemark(about, words(text))
      const before = remarks.length
      // This request fails without storing anything. The same words from before must not be
      // mistaken for its success.
      trouble({ path, method: 'POST', status: 502, times: 1 })
      await expect(publishRemark(about, words(text))).rejects.toThrow()
      expect(remarks).toHaveLength(before)

      // Nobody can look before the app is closed.
      trouble({ path, method: 'POST', cut: 'answer', times: 1 })
      // The remark has been stored by now and only its answer is lost; these two make the search
      // for it fail as well.
      trouble({ path, times: 1 })
      trouble({ path, cut: true, times: 1 })
      await expect(publishRemark(about, words(text))).rejects.toThrow()
      // Stands for closing the app: what is remembered about the attempt has to outlast the
      // session.
      sessionStorage.clear()
      await publishRemark(about, words(text))
      // One more, not two: the last call has found the remark that had already arrived.
      expect(remarks).toHaveLength(before + 1)
    }
  },
)

it('what waits for its review is not counted yet', async () => {
  const ask = useAskStore()
  const { discussNum } = await ask.readQuestion('question-4')
  await publishRemark({ questionId: 'question-4' }, words('请审核这一句'))
  // The first remark leaves the count as it was, the second, which needs no review, adds one.
  expect(ask.records.question['question-4']!.discussNum).toBe(discussNum)
  await publishRemark({ questionId: 'question-4' }, words('这一句不用'))
  expect(ask.records.question['question-4']!.discussNum).toBe(discussNum! + 1)
})

it('a reply keeps what it says about tags', () => {
  const said = { id: '1', discussId: '2', contentText: '写 <b>重点</b>，a<b 也行' }
  // Escaping "<" is enough to keep the tags as text; ">" stays as it is.
  expect(remarkOf(said).content).toBe('写 &lt;b>重点&lt;/b>，a&lt;b 也行')
})
