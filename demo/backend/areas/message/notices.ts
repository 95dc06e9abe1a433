/*
 * Composes the notices that a member starts with. `createNotices` collects names, dates, a
 * question and a course from other areas into a `Story`; `linesFor` writes the common lines from
 * it, and `waitingFor` adds the papers and requests that this member has to decide. Lines carry an
 * age instead of a time until they have been sorted, filtered and numbered. Weekly reports travel
 * as lines with an empty text, which the last step fills in or drops. Notices that arise later
 * come from `newNotice`.
 */
import { randomUUID } from 'node:crypto'
import type { NoticeDetails } from '@/api/message'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { oneOf } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { dateOf, day, hour, minute } from '../../time.ts'
import { createNames } from '../../titles.ts'
import { createApprovals } from '../centre/manage/approvals.ts'
import type { DemoPost } from '../community/posts.ts'
import { createCourses, type DemoCourse } from '../course/courses.ts'
import { createTodos } from '../homework/todos.ts'
import { createAssignments } from '../record/assignments.ts'
import { isLearner, isNewcomer } from '../record/past.ts'
import { weekReport } from '../record/weekReport.ts'
import { createAnswers } from './mentions.ts'

type Line = Omit<NoticeDetails, 'id' | 'createTime' | 'readStatus'> & {
  /**
   * In milliseconds before `beginning`, so the smallest is the newest.
   */
  ago: number
  /** About what `learner` and their colleagues have asked for. */
  isForLearners?: boolean
}

/**
 * Serves both as the age of the notice and as the time for which the question is chosen, so that
 * the answer it announces had already been given by then.
 */
const answeredAgo = 5 * day

/** What the lines tell of other areas; `endOf` is the day by which something has to be done. */
type Story = {
  nameOf: (id: string) => string
  /**
   * Works only for ids that have an assignment.
   */
  endOf: (id: string) => string
  question: DemoPost
  /** Its last chapter is new. */
  course: DemoCourse
}

/** One about each kind of thing that a notice can lead to, newest first. */
const linesFor = ({ fullName }: DemoMember, { nameOf, endOf, question, course }: Story): Line[] => [
  newChapter(course, fullName, endOf(course.id)),
  {
    ago: 50 * minute,
    subject: `直播一小时内开始：${nameOf('live-service')}`,
    textContent: '<p>请提前打开耳机。</p>',
    businessType: 3,
    link: '{origin}/#/activity/gensee/detail/live-service',
    businessId: 'live-service',
  },
  {
    ago: 3 * hour,
    subject: `考试提醒：${nameOf('exam-safety')}`,
    textContent: `<p>时长 30 分钟，可考 3 次，取最高分。<b>${endOf('exam-safety')}</b>截止。</p>`,
    businessType: 2,
    link: '{origin}/#/exam/exam-detail/exam-safety',
    businessId: 'exam-safety',
  },
  {
    ago: 7 * hour,
    subject: '你有一份调研待填写',
    textContent: `<p>${nameOf('survey-first-week')}，约 3 分钟，${endOf('survey-first-week')}截止。</p>`,
    businessType: 4,
    link: '{origin}/#/exam/research-activity/index/survey-first-week',
    businessId: 'survey-first-week',
  },
  {
    ago: 2 * day,
    subject: `学习路径《${nameOf('subject-newcomer')}》已指派给你`,
    textContent: `<p>请在 ${endOf('subject-newcomer')}前完成。</p>`,
    businessType: 5,
    link: '{origin}/#/study/subject/detail/subject-newcomer',
    businessId: 'subject-newcomer',
  },
  {
    ago: 3 * day,
    subject: `你关注的资料已更新：${nameOf('knowledge-phrases')}`,
    textContent: '<p>下载过的同事，请换成新的一版。</p>',
    businessType: 7,
    link: '{origin}/#/knowledge/detail/knowledge-phrases',
    businessId: 'knowledge-phrases',
  },
  {
    // The day before it began.
    ago: 4 * day,
    isForLearners: true,
    subject: `你已被录取：${nameOf('class-lead')}`,
    textContent: '<p>开班时间和地点见班级信息。</p>',
    businessType: 6,
    link: '{origin}/#/train-new/class-detail/class-lead',
    businessId: 'class-lead',
  },
  {
    ago: answeredAgo,
    isForLearners: true,
    subject: '你的提问有了新回答',
    textContent: `<p>${question.title}</p>`,
    businessType: 9,
    link: `{origin}/#/ask/question/detail/${question.id}`,
    businessId: question.id,
  },
  {
    ago: 6 * day,
    subject: `积分商城上新：${nameOf('goods-cup')}`,
    textContent: '<p>800 积分即可兑换，数量有限。</p>',
    businessType: 10,
    link: '{origin}/#/integral-mall/detail/goods-cup',
    businessId: 'goods-cup',
  },
  {
    ago: 9 * day,
    subject: '系统维护通知',
    // With the manners of a letter, as offices write.
    textContent:
      '<p style="line-height: 2em">尊敬的同事：</p><p><br></p><p style="text-indent: 2em">&nbsp;&nbsp;您好！</p>' +
      '<p style="text-indent: 2em">系统维护改在<s>本周六 23:00 至 24:00</s> <strong>本周日 22:00 至 24:00</strong> 进行，期间学习记录会保存在手机里。</p>' +
      '<ol><li>请在维护开始前交卷。</li><li>直播回放暂时不能观看。</li></ol><p><br></p>' +
      '<p style="text-indent: 336pt">信息技术部</p>',
  },
  ...Array.from({ length: 13 }, (_, week) => ({
    ago: (10 + 7 * week) * day,
    subject: `学习周报（${week + 2}周前）`,
    // Each member's own is still to be written.
    textContent: '',
  })),
]

function newChapter(course: DemoCourse, fullName: string, end: string): Line {
  const { id, name, credit, courseChapters } = course
  // The course needs at least one chapter, and the last one is taken for the new one.
  const chapter = courseChapters.at(-1)!
  // Goes into both texts: `textContent` is this alone, while `content` puts a greeting before it
  // and a picture and a link after it.
  const news = `<p>新增“${chapter.name}”，共 ${chapter.courseChapterSections.length} 节。<b>${end}前</b>学完整门课程，可得 ${credit} 学分。</p>`
  return {
    ago: 8 * minute,
    subject: `《${name}》新增一章：${chapter.name}`,
    textContent: news,
    content: `<p>${fullName}，你好：</p>${news}
      <p><img src="app/files/file-map/escape-map.jpg" width="960"></p><p>有问题请到<a href="https://learn.example/#/study/course/detail/${id}">课程讨论区</a>留言。</p>`,
    businessType: 1,
    link: `{origin}/#/study/course/detail/${id}`,
    businessId: id,
  }
}

/** Papers and requests about which this member, and nobody else, can decide now. */
function waitingFor({ of }: Demo, member: DemoMember, beginning: number): Line[] {
  // The time of creation becomes an age so that these lines can be sorted among the others;
  // `createNotices` later subtracts it from `beginning` again and arrives at the same time. A
  // paper created after `beginning` gets a negative age and stands in front.
  const papers = of(createTodos)
    .papersOf(member)
    .filter(({ submitTime }) => !submitTime)
    .map(({ createTime, targetId, examRecord }) => ({
      ago: beginning - createTime,
      subject: '有一份试卷等你评阅',
      textContent: `<p>${examRecord?.member?.fullName}：${examRecord?.exam.name}</p>`,
      businessType: 2,
      link: '{origin}/#/exam/mark-paper/exam-to-mark',
      businessId: targetId,
    }))
  const requests = of(createApprovals)
    .listOf(member, 'unApproved')
    .map(({ createTime, processInstanceId, businessId, originator }) => {
      // The course is what stands before the first underscore: `fire-safety_7` gives
      // `fire-safety`. A course id with an underscore of its own would be cut short.
      const courseId = businessId.split('_')[0]!
      return {
        ago: beginning - createTime,
        subject: '课程报名需要你审批',
        textContent: `<p>${originator}申请学习《${of(createNames)(courseId)}》。</p>`,
        businessType: 1,
        link: `{origin}/#/study/course/preview/${processInstanceId}`,
        businessId: courseId,
      }
    })
  return [...papers, ...requests]
}

/**
 * So many of the newest start as unread, counted after the lines that a member doesn't get have
 * been left out.
 */
const unread = 5

/** What the platform has sent to each member. Other areas put a `newNotice` in front. */
export function createNotices(demo: Demo): (member: DemoMember) => NoticeDetails[] {
  // Taken once, so that all ages count from the same moment, even for a member whose notices are
  // made later.
  const beginning = Date.now()
  const assignments = demo.of(createAssignments)
  const story: Story = {
    nameOf: demo.of(createNames),
    // `linesFor` asks this for the course, the exam, the survey and the learning path. Each of
    // them needs an assignment; without one, reading `endTime` would throw.
    endOf: (id) => dateOf(assignments.find(({ businessId }) => businessId === id)!.endTime),
    question: demo.of(createAnswers)(beginning - answeredAgo).question,
    course: oneOf(demo.of(createCourses).courses, 'fire-safety'),
  }
  // The order of the steps matters. Sorting and filtering come before the numbering, so that
  // `index` 0 is the newest line that this member really gets. A newcomer keeps those of 8
  // minutes, 50 minutes, 3 hours and 7 hours, and all four are unread. The reports come last
  // because they need the `createTime` that the mapping sets.
  return perMember((member) =>
    [...linesFor(member, story), ...waitingFor(demo, member, beginning)]
      .sort((one, other) => one.ago - other.ago)
      // On the first day there is only what has come today.
      .filter(({ ago }) => ago < day || !isNewcomer(member))
      .filter(({ isForLearners }) => !isForLearners || isLearner(member))
      .map(({ ago, isForLearners: _isForLearners, ...line }, index): NoticeDetails => ({
        ...line,
        id: `notice-${member.name}-${index + 1}`,
        content: line.content ?? line.textContent,
        createTime: beginning - ago,
        readStatus: index < unread ? 0 : 1,
      }))
      .flatMap((notice) => {
        // An empty text marks a weekly report; any other notice passes through as it is.
        if (notice.textContent) return notice
        const report = weekReport(demo, member, notice.createTime)
        // The report's fields are spread last to replace the empty ones. Where there is no report
        // for that time, the empty array makes `flatMap` drop the notice, so ids may skip a
        // number.
        return report ? { ...notice, ...report } : []
      }),
  )
}

export function newNotice(line: Omit<Line, 'ago' | 'isForLearners'>): NoticeDetails {
  // `content` stands before the spread, so a line with its own long text keeps it and others
  // repeat the short one. Id, time and read status stand after it and can't be overridden by the
  // line.
  return { content: line.textContent, ...line, id: randomUUID(), createTime: Date.now(), readStatus: 0 }
}
