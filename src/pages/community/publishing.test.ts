import { expect, it } from 'vitest'
import { setGlobal } from '@/commons/root'
import { createCommunity } from '../../../demo/backend/areas/community/community'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useAskStore } from '@/store/community/ask'
import { tellOthers } from './afterPublishing'
import { formOf, problemOf, publish } from './publishing'
import { beginWriting, type Writing, type WritingTask } from './writing'

const { backend, signInColleague } = useDemoBackend()

const written: Writing = {
  title: '小票丢了',
  textareaArray: ['<p>先查会员记录，再查收款流水</p>', '先查会员记录，再查收款流水\n'],
  videoDataArray: [],
  tabelItems: [
    { id: 'b', name: '客户沟通' },
    { id: 'a', name: '门店销售' },
  ],
  coverImg: '',
  basis: '',
}
const saying = (text: string): Partial<Writing> => ({ textareaArray: [`<p>${text}</p>`, `${text}\n`] })
const film: Partial<Writing> = { videoDataArray: ['1', 'a.mp4', '', 0] }

it.each<[string, Partial<Writing>, Partial<Parameters<typeof problemOf>[1]>, string]>([
  ['a whole question', {}, {}, ''],
  ['as many characters as there is room for', saying('问'.repeat(5000)), {}, ''],
  ['one more, and no title', { ...saying('问'.repeat(5001)), title: '' }, {}, '超出字数上限！'],
  ['no title, and an emoji', { ...saying('😀'), title: ' ' }, {}, '请填写你的内容标题'],
  ['an emoji', saying('😀'), {}, '暂不支持输入表情!'],
  ['a discussion without words', { textareaArray: ['', ''] }, { kind: 'discuss' }, '请填写你的讨论内容'],
  [
    'few words of an expert',
    saying('九个字的话不够长啊'),
    { isExpert: true },
    '内容必须满足10字以上5000字以下(专家)',
  ],
  ['a share with few words of an expert', saying('看看'), { isExpert: true, kind: 'share' }, ''],
  ['no film yet', {}, { needsFilm: true }, '很抱歉，视频上传后才能进行发布'],
  [
    'a film with few words of an expert',
    { ...saying('看看'), ...film },
    { needsFilm: true, isExpert: true },
    '',
  ],
])('%s', (_, news, facts, problem) => {
  expect(problemOf({ ...written, ...news }, { kind: 'question', ...facts })).toBe(problem)
})

const shared = {
  shareTitle: '【课程】消防安全入门',
  content: '',
  defaultCoverImg: 'https://learn.example/cover.png',
  shareObjectId: 'fire-safety',
  shareType: 1,
  businessType: 1,
} as const
const withPicture = { textareaArray: ['<p><img src="https://learn.example/a.png"></p>', '\n'] } as const

it.each<[string, Partial<Writing>, WritingTask, object]>([
  ['something new names its topics twice', {}, { kind: 'question' }, { topicIds: 'b,a', id: undefined }],
  ['an edit once', {}, { kind: 'question', id: '7' }, { id: '7', topicIds: undefined }],
  ['the first picture', withPicture, { kind: 'article' }, { img: 'https://learn.example/a.png' }],
  ['the cover of what is shared', withPicture, { kind: 'share', shared }, { img: shared.defaultCoverImg }],
  [
    'a chosen cover',
    { ...withPicture, coverImg: 'files/c.png' },
    { kind: 'share', shared },
    { img: 'files/c.png', imgPath: 'files/c.png', shareObjectId: 'fire-safety', shareType: 1 },
  ],
])('sends %s', (_, news, task, form) => {
  expect(formOf({ ...written, ...news }, task)).toMatchObject({
    topics: [{ topicId: 'b' }, { topicId: 'a' }],
    videoId: '',
    ...form,
  })
})

it.each<[WritingTask, path: string]>([
  [{ kind: 'question' }, 'question/question'],
  [{ kind: 'article' }, 'question/article'],
  [{ kind: 'share', shared }, 'question/share'],
])('a new $kind counts as published once it is, though the same was published before', async (task, path) => {
  setGlobal({ currentUser: signInColleague() })
  const { posts } = backend().demo.of(createCommunity)
  const { trouble } = backend().controls
  await publish(written, task, undefined)
  const [older] = posts

  trouble({ path, status: 502, times: 1 })
  await expect(publish(written, task, undefined)).rejects.toThrow()
  expect(posts[0]).toBe(older)

  // Nobody can look before the app is closed.
  trouble({ path, cut: 'answer', times: 1 })
  trouble({ path: 'ask-bar/', times: 1 })
  trouble({ path: 'ask-bar/', cut: true, times: 1 })
  await expect(publish(written, task, undefined)).rejects.toThrow()
  const [newer] = posts
  expect(newer).not.toBe(older)
  sessionStorage.clear()
  expect(await publish(written, task, undefined)).toMatchObject({ id: newer!.id, auditStatus: 1 })
  expect(posts[0]).toBe(newer)
})

it('a post that has arrived after all is no draft any more', async () => {
  setGlobal({ currentUser: signInColleague() })
  const task = { kind: 'question' } as const
  const { draft } = await beginWriting(task)
  draft.change({ ...written, basis: draft.fields.value.basis })
  const { trouble, calm } = backend().controls
  trouble({ path: 'question/question', cut: 'answer', times: 1 })
  trouble({ method: 'GET', path: 'ask-bar/', delay: 1, times: 1 })
  trouble({ method: 'GET', path: 'ask-bar/', status: 500 })
  await expect(draft.send(() => publish(draft.fields.value, task, undefined))).rejects.toThrow()
  expect((await beginWriting(task)).draft.fields.value.title).toBe(written.title)
  calm()
  expect((await beginWriting(task)).draft.fields.value.title).toBe('')
})

it('a changed post has its new words at once, though the platform still answers with the old ones', async () => {
  setGlobal({ currentUser: signInColleague() })
  await publish(written, { kind: 'question' }, undefined)
  const { id } = backend().demo.of(createCommunity).posts[0]!
  const ask = useAskStore()
  const record = await ask.readQuestion(id)
  const older = JSON.stringify(record)
  const task = { kind: 'question', id } as const
  const changed = { ...written, title: '小票找到了' }
  await publish(changed, task, record as never)

  const { trouble, received } = backend().controls
  trouble({ method: 'GET', path: id, body: older })
  const readings = received().length
  tellOthers(task, changed)
  await expect.poll(() => received().length).toBeGreaterThan(readings)
  expect((await ask.readQuestion(id)).title).toBe('小票找到了')
  expect(record.title).toBe('小票找到了')
})
