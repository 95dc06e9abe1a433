import { expect, it } from 'vitest'
import { postComment, postReply, type Discussed } from '@/api/comment'
import { postSubscribeSubmit } from '@/api/community/experts'
import { setQuestion } from '@/api/community/posts'
import { getKnowledgeGrade, setKnowledgeDownCount } from '@/api/knowledge'
import { postReward } from '@/api/points/rewards'
import { indexSearchApi } from '@/api/search'
import { useDemoBackend } from '../../tests/demoBackend'
import { createMentions } from './areas/message/mentions'
import { createPurses } from './areas/points/purses'

const { backend, signInColleague } = useDemoBackend()

it('whatever is paid with points stands in one book, on both sides', async () => {
  const { company, of } = backend().demo
  const purseOf = of(createPurses)
  const member = signInColleague()
  const expert = company.named('郑一诺')
  const before = purseOf(company.members.find(({ id }) => id === expert.id)!).totalScore

  await postSubscribeSubmit(`expert-${expert.id}`)
  await setKnowledgeDownCount('knowledge-display')
  await setKnowledgeDownCount('knowledge-display')
  const reward = { businessId: 'question-4', businessType: '1', rewardMemberId: '', title: '' }
  await postReward({ ...reward, integral: 10 })
  expect(purseOf(member).entries.map(({ score, availableScore }) => [score, availableScore])).toEqual([
    [-10, 845],
    [-20, 855],
    [-25, 875],
    [900, 900],
  ])
  expect(await getKnowledgeGrade()).toBe(845)
  expect(purseOf(company.members.find(({ id }) => id === expert.id)!).totalScore).toBe(before + 25)

  // Nobody spends more than they have.
  await expect(postReward({ ...reward, businessId: 'question-5', integral: 846 })).rejects.toThrow()
  await expect(setKnowledgeDownCount('knowledge-season')).rejects.toThrow()
  expect(purseOf(member).totalScore).toBe(845)
})

it.each([
  { businessType: 2, businessId: 'subject-newcomer', code: 'subject_reply' },
  { businessType: 3, businessId: 'knowledge-phrases', code: 'knowledge_discuss_reply' },
  { businessType: 4, businessId: 'class-lead', code: 'class_reply' },
] as const)('whoever is answered below $businessId hears of it', async ({ code, ...thing }) => {
  const about: Discussed = { ...thing, title: '标题' }
  const author = signInColleague()
  const { id: commentId = '' } = await postComment({ ...about, content: '周四几点开始？' })
  signInColleague()
  await postReply({ ...about, commentId, content: '九点', level: 1, parentId: '', toMemberId: author.id })
  const [newest] = backend().demo.of(createMentions)(author)
  expect(newest).toMatchObject({
    code,
    businessId: thing.businessId,
    sourceTitle: '标题',
    textContent: '九点',
  })
})

it('what has just been published is found', async () => {
  signInColleague()
  const title = '夜班交接怎样不漏事？'
  await setQuestion({ title, content: '<p>漏过两次。</p>', contentTxt: '漏过两次。', topics: [] })
  const { items } = await indexSearchApi({ keyword: '夜班交接', type: '0', page: 1, pageSize: 20 })
  expect(items).toHaveLength(1)
})
