/*
 * Checks that the demo backend tells one consistent story: what a member does through the app's
 * own API functions has to show up in points, mentions, tasks and reports alike. The tests sign a
 * member in, act through the API or directly on an area's state, then compare both sides. `of`
 * with a maker such as `createPurses` reaches the state that the requests work on, so a change
 * made through one area can be read through another. Which member a request counts for depends on
 * the latest sign-in.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { getExamDataListAction } from '@/api/activity'
import { getProfileLecturerActivity } from '@/api/centre/lecturer'
import { getMatchDetail } from '@/api/competition/competitions'
import { postComment, postReply, type Discussed } from '@/api/comment'
import { postSubscribeSubmit } from '@/api/community/experts'
import { setQuestion } from '@/api/community/posts'
import { getKnowledgeGrade, setKnowledgeDownCount } from '@/api/knowledge'
import { accessGensee } from '@/api/live'
import { studyTimeAndIntegral, wholeYear } from '@/api/centre/profile'
import { exchangeAvailable } from '@/api/points/flow'
import { postReward } from '@/api/points/rewards'
import { getDataList } from '@/api/record/activities'
import { getProfileSubjectList, getSubjectStudyNumber } from '@/api/record/study'
import { getStudyBill } from '@/api/record/bill'
import { getMyTaskFn } from '@/api/record/tasks'
import { indexSearchApi } from '@/api/search'
import { useLoginStore } from '@/store/account/login'
import { useDemoBackend } from '../../tests/demoBackend'
import { createPosts } from './areas/community/posts'
import { createAttempts } from './areas/exam/attempts'
import { createMentions } from './areas/message/mentions'
import { createNotices } from './areas/message/notices'
import { createPurses } from './areas/points/purses'
import { createTasksOf } from './areas/record/assignments'
import { createDeeds } from './areas/record/deeds'
import { day, minute } from './time'

const { backend, signInColleague } = useDemoBackend()

it('whatever is paid with points stands in one book, on both sides', async () => {
  const { company, of } = backend().demo
  const purseOf = of(createPurses)
  const member = signInColleague()
  const expert = company.named('郑一诺')
  // Taken before the subscription, since the expert may already own points: the check further down
  // is on the difference of 25, not on a fixed total.
  const before = purseOf(company.members.find(({ id }) => id === expert.id)!).totalScore

  await postSubscribeSubmit(`expert-${expert.id}`)
  await setKnowledgeDownCount('knowledge-display')
  await setKnowledgeDownCount('knowledge-display')
  const reward = { businessId: 'question-4', businessType: '1', rewardMemberId: '', title: '' }
  await postReward({ ...reward, integral: 10 })
  // Newest first, each with the balance after it: 900 to begin with, less 25 for the expert, 20
  // for the download and 10 for the reward leaves 845. The second download of the same document
  // adds no entry, so it is paid for once.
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
  // Refused payments leave the balance untouched. The reward above asks for 846, a single point
  // more than there is.
  expect(purseOf(member).totalScore).toBe(845)
})

it('what is finished earns once what its page and the rules promise', async () => {
  const { of } = backend().demo
  const member = signInColleague()
  const finish = (id: string): void => of(createDeeds).finish(member, id)
  // Leaves out the oldest entry, the 900 points that a member starts with, and sorts the rest, so
  // the order in which things were finished doesn't matter.
  const earned = (): unknown[] =>
    of(createPurses)(member)
      .entries.slice(0, -1)
      .map(({ ruleName, score }) => `${ruleName} ${score}`)
      .sort()

  // There is nothing to watch yet.
  await accessGensee('live-service')
  expect(earned()).toEqual([])
  // The second round repeats everything and expects the same three entries: finishing again must
  // not pay again.
  for (let time = 1; time <= 2; time++) {
    finish('exam-safety')
    await accessGensee('live-windows')
    await accessGensee('live-questions')
    expect(earned()).toEqual([
      '看完直播《会员积分答疑：你问我答》 15',
      '看完直播《新春橱窗陈列现场讲解》 15',
      '通过考试《安全知识考试》 20',
    ])
  }
  // A third broadcast on one day earns its credits alone, and so does a class.
  finish('live-safety')
  finish('class-autumn')
  expect(earned()).toHaveLength(3)
  // `Promise.all` keeps the order of the calls: 12 answers the call with 0, and 28 the one with 1.
  expect(await Promise.all([exchangeAvailable(0), exchangeAvailable(1)])).toEqual([12, 28])

  // Handed in yesterday, judged today.
  const attempts = of(createAttempts)
  const paper = attempts.of(member, attempts.findExam('exam-to-mark'))[0]!
  // A question with parts is replaced by its parts, because the marks are given to those; one
  // without parts stays as it is.
  const questions = paper.exam.questions.flatMap(({ subs, ...question }) => subs ?? question)
  // Each question gets its full score, as text, so the paper passes and its 20 points are due only
  // now.
  attempts.mark(
    paper,
    questions.map(({ id, score }) => ({ questionId: id, score: String(score) })),
  )
  expect(earned()).toContain('通过考试《门店主管竞聘笔试（待评卷）》 20')
})

it('who leads and teaches is let in, and isn’t paid for watching themselves', async () => {
  const member = signInColleague('teacher')
  expect((await accessGensee('live-questions')).isLecturer).toBe(true)
  // The one entry is the opening balance. The same broadcast brings a watching colleague 15 points
  // in the test above.
  expect(backend().demo.of(createPurses)(member).entries).toHaveLength(1)
  expect((await getMatchDetail('contest-leaders')).name).toContain('仅限经理')

  // Lessons stand where their class has them, whenever somebody looks.
  const lessons = async () => (await getProfileLecturerActivity({ page: 1, pageSize: 100 })).items
  const before = await lessons()
  // Only `Date` is faked, so real timers go on serving the requests. One minute later the lessons
  // must be equal, which fails if their times are worked out from the moment of asking.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + minute })
  onTestFinished(() => void vi.useRealTimers())
  expect(await lessons()).toEqual(before)
})

it('a report of a week or a year tells what was studied then', async () => {
  const { demo } = backend()
  const member = demo.company.findMember('learner')!
  const { sessions, of } = demo
  // Signs in by hand as an existing member with a past to report on. The backend reads the token
  // after the two underscores.
  useLoginStore().authorization = `Bearer__${sessions.open(member)}`
  const lastYear = new Date().getFullYear() - 1
  const [{ studyTime }, bill] = await Promise.all([
    studyTimeAndIntegral(wholeYear(lastYear)),
    getStudyBill({ companyId: member.rootOrganization.id, memberId: member.id }, lastYear),
  ])
  // Parts without study time may be empty and count as 0. The sum is in seconds while the bill is
  // in hours, hence the division by 3600.
  const seconds = studyTime.reduce<number>((sum, part) => sum + (part ?? 0), 0)
  expect(seconds / 3600).toBeGreaterThan(12)
  // By default `toBeCloseTo` allows a difference below 0.005, here 18 seconds of an hour.
  expect(bill!.totaLearningTime!.studyTotalTime).toBeCloseTo(seconds / 3600)

  const reports = of(createNotices)(member).filter(({ subject }) => subject.startsWith('学习周报'))
  expect(reports).toHaveLength(13)
  // Neither number may start with 0, so a week without study or without a finished course fails.
  for (const { textContent } of reports) expect(textContent).toMatch(/学习 [1-9]\d* 分钟，完成 [1-9] 门课程/)
})

it('what has to be done ends at the same moment on every screen, and is overdue after it', async () => {
  signInColleague()
  const pages = { page: 1, pageSize: 100 }
  const tasks = async () => (await getMyTaskFn({ ...pages, status: '' })).items
  const before = await tasks()
  const exams = await getDataList({ ...pages, searchStatus: '', type: '', startTimeOrderBy: 0 })
  const activities = await getExamDataListAction({ ...pages, searchStatus: 0 })
  // A task that is absent from either list fails too, since `find` then gives undefined, which
  // matches nothing.
  for (const { businessId, startTime, endTime } of before.filter(({ businessType }) => businessType === 3))
    for (const { items } of [exams, activities])
      expect(items.find(({ id }) => id === businessId)).toMatchObject({ startTime, endTime })

  // Moves the clock past some deadlines. The end times must stay as they were, and just the two
  // tasks named below become overdue.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * day })
  onTestFinished(() => void vi.useRealTimers())
  const after = await tasks()
  expect(after.map(({ endTime }) => endTime)).toEqual(before.map(({ endTime }) => endTime))
  const late = after.filter(({ expired }) => expired).map(({ name }) => name)
  expect(late).toEqual(['店长夜话：怎样开好一次班前会', '上季度制度考试（已结束）'])
})

it('a path that somebody was told to study has begun with the first course of it', async () => {
  const member = signInColleague()
  // Reads the same path from two sides: its status in the list, and how many of its courses are
  // finished. Finishing one course has to move both from 0 to 1.
  const row = async () => {
    const query = { page: 1, pageSize: 20, finishStatus: '', isRequired: '', studyTimeOrder: 'desc' } as const
    const { courseId, finishStatus } = (await getProfileSubjectList(query)).items[0]!
    return [finishStatus, (await getSubjectStudyNumber([courseId]))[0]!.finishNum]
  }
  expect(await row()).toEqual([0, 0])
  backend().demo.of(createDeeds).finish(member, 'fire-safety')
  expect(await row()).toEqual([1, 1])
})

it('on the first day nothing has been done, answered or missed yet', () => {
  const { company, of } = backend().demo
  const newcomer = company.findMember('newcomer')!
  const { listOf } = of(createDeeds)
  // `flatMap` joins the four lists, so a single record of whichever kind makes this fail.
  expect(
    (['exam', 'survey', 'class', 'homework'] as const).flatMap((kind) => listOf(newcomer, kind)),
  ).toEqual([])
  expect(of(createMentions)(newcomer)).toEqual([])
  expect(of(createTasksOf)(newcomer, '4')).toEqual([])
  expect(of(createPosts).posts.filter(({ authorId }) => authorId === newcomer.id)).toEqual([])
})

it.each([
  { businessType: 2, businessId: 'subject-newcomer', code: 'subject_reply' },
  { businessType: 3, businessId: 'knowledge-phrases', code: 'knowledge_discuss_reply' },
  { businessType: 4, businessId: 'class-lead', code: 'class_reply' },
] as const)('whoever is answered below $businessId hears of it', async ({ code, ...thing }) => {
  // `code` is kept out of what is sent: it is what the backend must work out from `businessType`.
  const about: Discussed = { ...thing, title: '标题' }
  const author = signInColleague()
  const { id: commentId = '' } = await postComment({ ...about, content: '周四几点开始？' })
  // From here on requests come from a second colleague. The comment has to be posted before this,
  // and `author` is kept to address the reply and to read the mentions.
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

it('nobody answers themselves', () => {
  const { remarks } = backend().demo.of(createPosts)
  expect(remarks.filter(({ authorId, toMemberId }) => authorId === toMemberId)).toEqual([])
})

it('what has just been published is found', async () => {
  signInColleague()
  const title = '夜班交接怎样不漏事？'
  await setQuestion({ title, content: '<p>漏过两次。</p>', contentTxt: '漏过两次。', topics: [] })
  // The keyword is just the beginning of the title, and the one hit must be the question published
  // a moment ago.
  const { items } = await indexSearchApi({ keyword: '夜班交接', type: '0', page: 1, pageSize: 20 })
  expect(items).toHaveLength(1)
})
