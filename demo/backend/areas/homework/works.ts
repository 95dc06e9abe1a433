/*
 * Keeps all submissions in one array and moves each between author and reviewer. `handIn` sets a
 * work to 3, waiting; `review` sets the verdict, 1 for passed or 4 for sent back, and puts a
 * notice before the author's others. `deedOf` and `finish` offer the same works to the learning
 * record. The lookups rest on there being one work per task and member, so whoever adds one calls
 * `find` first.
 */
import { randomUUID } from 'node:crypto'
import type { Submission, Work } from '@/api/homework'
import type { NoticeDetails } from '@/api/message'
import type { WorkToReview } from '@/api/todos'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { oneOf } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { day, hour } from '../../time.ts'
import { createCourses } from '../course/courses.ts'
import { createNotices, newNotice } from '../message/notices.ts'
import type { DeedBook } from '../record/deeds.ts'
import { createTasks, fileOf, type DemoTask } from './tasks.ts'

/** A submission with what its reviewer's list says of it. */
export type DemoWork = Submission & {
  id: string
  memberId: string
  reviewerId: string
  /**
   * What is left out here lives on the work itself, so a verdict has one place to change.
   */
  listed: Omit<WorkToReview, 'id' | 'taskId' | 'finishStatus' | 'score'>
}

export type Works = DeedBook<DemoTask> & {
  findTask: (id: string) => DemoTask
  /** Undefined while the member has handed in nothing. */
  find: (taskId: string, memberId: string) => DemoWork | undefined
  /** For its author and its reviewer only. */
  open: (id: string, member: DemoMember) => DemoWork
  handIn: (member: DemoMember, work: Work) => void
  review: (
    member: DemoMember,
    id: string,
    verdict: Pick<Submission, 'finishStatus' | 'comments' | 'score'>,
  ) => void
  toReview: (member: DemoMember) => DemoWork[]
}

const authors = ['戚雨薇', '沈一鸣', '欧阳静怡', '高远', '唐小满', '罗文博']

/**
 * Homework on its way between two people. Who reviews the work of `learner` is `teacher`, and for the colleague
 * `learner+anna` it is `teacher+anna`: each pair works undisturbed.
 */
export function createWorks(demo: Demo): Works {
  const { company, of } = demo
  // Its files come with the courses.
  of(createCourses)
  const tasks = of(createTasks)
  const works: DemoWork[] = []
  const findTask = (id: string): DemoTask => oneOf(tasks, id)
  // The pattern stops at the plus sign, so 'learner+anna' becomes 'teacher+anna'. If that member
  // does not exist, plain 'teacher' steps in, who must exist. A teacher's name comes out
  // unchanged, which makes teachers the reviewers of their own homework.
  const reviewerOf = ({ name }: DemoMember): DemoMember =>
    company.findMember(name.replace(/^\w+/, 'teacher')) ?? company.findMember('teacher')!

  // Pushes without looking for an earlier work. `finishStatus` stays unset, which `deedOf` reads
  // as nothing handed in, so callers must fill it in.
  function add(
    task: DemoTask,
    author: Pick<DemoMember, 'id' | 'fullName' | 'organization'>,
    reviewerId: string,
  ): DemoWork {
    const work: DemoWork = {
      id: randomUUID(),
      taskId: task.id,
      memberId: author.id,
      reviewerId,
      title: '',
      content: '',
      contentTxt: '',
      commitMemberName: author.fullName,
      score: 0,
      comments: null,
      attachmentList: [],
      listed: {
        createTime: Date.now(),
        studyTask: task,
        member: { fullName: author.fullName, organization: author.organization },
      },
    }
    works.push(work)
    return work
  }

  /** What lies on a teacher's desk already: one is fresh, most have been read. */
  const seeds = perMember((teacher) => {
    // `open` and `toReview` call this for whoever asks; members who are not teachers get no works
    // from it.
    if (!teacher.name.startsWith('teacher')) return
    const task = findTask('task-inspection')
    for (let index = 0; index < 23; index += 1) {
      const fullName = authors[index % authors.length]!
      const organization = company.departments[index % company.departments.length]!
      const work = add(task, { id: `author-${index}`, fullName, organization }, teacher.id)
      // The works lie nine hours apart: index 0 was sent an hour ago, index 2 nineteen hours ago.
      const commitTime = Date.now() - index * 9 * hour - hour
      // The first two wait with status 3. Of the others, index 4, 9, 14 and 19 are sent back with
      // a score of 0, and the rest pass with 700 plus ten per index: 720 for index 2, 920 for
      // index 22.
      const isWaiting = index < 2
      Object.assign(work, {
        title: `${organization.name}第 ${index + 1} 次自查`,
        content:
          '<p>收银台后的灭火器被纸箱挡住，已当场移开。</p><p><img src="app/files/file-map/floor.jpg"></p><p>仓库应急灯不亮，已报修，本周五前由高远负责。</p>',
        contentTxt:
          '收银台后的灭火器被纸箱挡住，已当场移开。\n仓库应急灯不亮，已报修，本周五前由高远负责。\n',
        finishStatus: isWaiting ? 3 : index % 5 === 4 ? 4 : 1,
        score: isWaiting || index % 5 === 4 ? 0 : 700 + index * 10,
        comments: isWaiting ? null : '照片清楚，责任人写得明确。',
        attachmentList: [fileOf('file-guide', '检查清单.pdf', 1), fileOf('file-map', '现场照片.jpg', 2)],
      } satisfies Partial<DemoWork>)
      // A review comes a day after the work, but not in the future: index 2 would be reviewed in
      // five hours, so it takes the current time.
      Object.assign(work.listed, {
        createTime: commitTime,
        commitTime,
        auditTime: isWaiting ? undefined : Math.min(Date.now(), commitTime + day),
      })
    }
  })

  const find: Works['find'] = (taskId, memberId) =>
    works.find((work) => work.taskId === taskId && work.memberId === memberId)

  return {
    findTask,
    find,
    open: (id, member) => {
      // Must come before the search, or a teacher's prepared works would not be in the array yet.
      seeds(member)
      const work = oneOf(works, id)
      // A stranger is answered with 404, not 403.
      return [work.memberId, work.reviewerId].includes(member.id) ? work : refuse(900005, 404)
    },
    // A work that was sent back is overwritten and goes to the same reviewer again; a new one is
    // added only for a first attempt.
    handIn: (member, { taskId, ...text }) => {
      const task = findTask(taskId)
      const work = find(taskId, member.id) ?? add(task, member, reviewerOf(member).id)
      // A passed work is closed. The check must come before the text is copied, or the accepted
      // version would be lost.
      if (work.finishStatus === 1) refuse(3)
      // Score and comments of an earlier round are cleared, so the new version waits without an
      // old verdict.
      Object.assign(work, { ...text, finishStatus: 3, score: 0, comments: null })
      Object.assign(work.listed, { createTime: Date.now(), commitTime: Date.now(), auditTime: undefined })
    },
    review: (member, id, verdict) => {
      const work = oneOf(works, id)
      if (work.reviewerId !== member.id) refuse(3, 403)
      Object.assign(work, verdict)
      work.listed.auditTime = Date.now()
      // Prepared works carry invented author ids such as 'author-0'. Where no member has the id,
      // the verdict is stored and no notice goes out.
      const author = company.members.find((one) => one.id === work.memberId)
      if (author) of(createNotices)(author).unshift(noticeOf(work, findTask(work.taskId)))
    },
    // `filter` makes a new array, so sorting leaves the shared one as it is. The latest hand-in
    // comes first.
    toReview: (member) => {
      seeds(member)
      return works
        .filter(({ reviewerId }) => reviewerId === member.id)
        .sort((one, other) => (other.listed.commitTime ?? 0) - (one.listed.commitTime ?? 0))
    },
    deedOf: (member, task) => {
      const work = find(task.id, member.id)
      if (!work?.finishStatus) return { finishStatus: 0 }
      const { createTime, commitTime, auditTime } = work.listed
      // The learning record has its own numbers: 1 and 2 become 2, finished; 3 becomes 5; 4
      // becomes 6. Only a finished deed gets `finishedAt`, and a score of 880 is told as 8800.
      const finishStatus = ({ 1: 2, 2: 2, 3: 5, 4: 6 } as const)[work.finishStatus]
      return {
        finishStatus,
        begunAt: createTime,
        lastAt: auditTime ?? commitTime,
        finishedAt: finishStatus === 2 ? auditTime : undefined,
        score: work.score * 10,
      }
    },
    // Completes a task without `handIn` or `review`, so no notice is sent. An existing work is
    // overwritten, whatever its status.
    finish: (member, task, at) => {
      const work = find(task.id, member.id) ?? add(task, member, reviewerOf(member).id)
      const contentTxt = '先听完，再回答，最后复述一遍。三句话，我练了一个星期。'
      Object.assign(work, {
        title: task.name.slice(0, 20),
        content: `<p>${contentTxt}</p>`,
        contentTxt,
        finishStatus: 1,
        score: 880,
        comments: '写得具体，可以直接照着做。',
      } satisfies Partial<DemoWork>)
      Object.assign(work.listed, {
        createTime: at,
        commitTime: at,
        auditTime: Math.min(at + day, Date.now()),
      })
    },
  }
}

function noticeOf({ finishStatus, comments }: DemoWork, { id, name }: DemoTask): NoticeDetails {
  // Any status but 1 is worded as sent back. Each `<` in the comment is escaped, so it shows as
  // text within the paragraph; an empty comment, like a missing one, gives the standard sentence.
  return newNotice({
    subject: `你的作业${finishStatus === 1 ? '已通过' : '被打回，请修改后重新提交'}：${name}`,
    textContent: `<p>${comments?.replace(/</g, '&lt;') || '批阅人没有留下评语。'}</p>`,
    businessType: 0,
    businessId: id,
    link: `{origin}/#/study/task/${id}`,
  })
}
