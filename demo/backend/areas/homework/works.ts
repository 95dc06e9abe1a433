import { randomUUID } from 'node:crypto'
import type { StudyTask, Submission, Work, WorkFile } from '@/api/homework'
import type { WorkToReview } from '@/api/todos'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { oneOf } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { day, hour } from '../../time.ts'
import { createCourses } from '../course/courses.ts'
import { createStudyRecords } from '../course/studyRecords.ts'

export type DemoTask = StudyTask & { businessType: number }

/** A submission with what its reviewer's list says of it. */
export type DemoWork = Submission & {
  id: string
  memberId: string
  reviewerId: string
  listed: Omit<WorkToReview, 'id' | 'taskId' | 'finishStatus' | 'score'>
}

export type Works = {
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

const file = (attachmentId: string, name: string, contentType: WorkFile['contentType']): WorkFile => ({
  attachmentId,
  name,
  contentType,
})

const tasks: DemoTask[] = [
  {
    id: 'task-summary',
    name: '写一份学习总结',
    description: `
      <p>第一周结束了。请写下你学到了什么、还有哪些疑问，<strong>不少于一百字</strong>，可以附上现场照片。</p>
      <p>写之前先看一看三楼的疏散路线，想一想你的工位离哪个出口最近：</p>
      <p><img src="app/files/file-map/floor.jpg" width="960" style="width: 960px"></p>
      <p>导师会在三个工作日内批阅。</p>`,
    businessType: 0,
    members: [{ taskId: 'task-summary' }],
    attachments: [
      file('file-guide', '消防安全手册.pdf', 1),
      file('file-map', '三楼疏散路线.jpg', 2),
      file('file-sound-only', '优秀总结朗读.mp3', 3),
      file('file-low-definition', '灭火器的使用.mp4', 4),
      file('file-templates', '总结模板.zip', 0),
    ],
  },
  {
    id: 'task-inspection',
    name: '门店消防自查记录',
    description: '<p>按检查手册走一遍门店，拍下三处需要整改的地方，并写明负责人和完成时间。</p>',
    businessType: 2,
    members: [{ taskId: 'task-inspection' }],
    attachments: [],
  },
]

const authors = ['许嘉禾', '沈一鸣', '欧阳静怡', '高远', '唐小满', '罗文博']

/**
 * Homework on its way between two people. Who reviews the work of `learner` is `teacher`, and for the colleague
 * `learner+anna` it is `teacher+anna`: each pair works undisturbed.
 */
export function createWorks(demo: Demo): Works {
  const { company, of } = demo
  // Its files come with the courses.
  of(createCourses)
  const records = of(createStudyRecords)
  const works: DemoWork[] = []
  const findTask = (id: string): DemoTask => oneOf(tasks, id)
  const reviewerOf = ({ name }: DemoMember): DemoMember =>
    company.findMember(name.replace(/^\w+/, 'teacher')) ?? company.findMember('teacher')!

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
    if (!teacher.name.startsWith('teacher')) return
    const task = findTask('task-inspection')
    for (let index = 0; index < 23; index += 1) {
      const fullName = authors[index % authors.length]!
      const organization = company.departments[index % company.departments.length]!
      const work = add(task, { id: `author-${index}`, fullName, organization }, teacher.id)
      const commitTime = Date.now() - index * 9 * hour - hour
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
        attachmentList: [file('file-guide', '检查清单.pdf', 1), file('file-map', '现场照片.jpg', 2)],
      } satisfies Partial<DemoWork>)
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
      seeds(member)
      const work = oneOf(works, id)
      return [work.memberId, work.reviewerId].includes(member.id) ? work : refuse(900005, 404)
    },
    handIn: (member, { taskId, title, content, contentTxt }) => {
      const task = findTask(taskId)
      const work = find(taskId, member.id) ?? add(task, member, reviewerOf(member).id)
      if (work.finishStatus === 1) refuse(3)
      Object.assign(work, { title, content, contentTxt, finishStatus: 3, score: 0, comments: null })
      Object.assign(work.listed, { createTime: Date.now(), commitTime: Date.now(), auditTime: undefined })
      records.setStatus(member.id, taskId, waits)
    },
    review: (member, id, verdict) => {
      const work = oneOf(works, id)
      if (work.reviewerId !== member.id) refuse(3, 403)
      Object.assign(work, verdict)
      work.listed.auditTime = Date.now()
      records.setStatus(work.memberId, work.taskId, verdict.finishStatus === 1 ? passed : sentBack)
    },
    toReview: (member) => {
      seeds(member)
      return works
        .filter(({ reviewerId }) => reviewerId === member.id)
        .sort((one, other) => (other.listed.commitTime ?? 0) - (one.listed.commitTime ?? 0))
    },
  }
}

/** How the section of a course counts its task. */
const passed = 2
const waits = 5
const sentBack = 6
