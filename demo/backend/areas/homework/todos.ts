import type { ClassReport, PaperToMark, SatisfactionSurvey } from '@/api/todos'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { day, hour } from '../../time.ts'
import { createAttempts } from '../exam/attempts.ts'
import { createApprovals } from '../manage/approvals.ts'
import { createWorks } from './works.ts'

export type Todos = {
  surveysOf: (member: DemoMember) => SatisfactionSurvey[]
  papersOf: (member: DemoMember) => PaperToMark[]
  reportsOf: (member: DemoMember) => ClassReport[]
  /** What a member still has to do, all lists together. */
  countOf: (member: DemoMember) => number
}

/** What waits for a member: everybody is asked about their classes, teachers have papers, requests and places, too. */
export function createTodos({ of, company }: Demo): Todos {
  const attempts = of(createAttempts)
  const works = of(createWorks)
  const approvals = of(createApprovals)
  const toMark = attempts.findExam('exam-to-mark')
  const isTeacher = ({ name }: DemoMember): boolean => name.startsWith('teacher')

  const surveysOf = perMember((): SatisfactionSurvey[] =>
    surveys.map(([businessId, businessName, className, finishStatus, status], index) => {
      const createTime = Date.now() - index * 20 * hour - hour
      const ownerId = index % 2 ? 'class-lead' : 'class-first-aid'
      const classInfo = { className, status }
      const endTime = finishStatus > 1 ? createTime : Date.now() + (9 - index) * day
      const classActivity = {
        createTime,
        businessName,
        businessId,
        ownerId,
        classInfo,
        finishStatus,
        endTime,
      }
      return { id: `evaluation-${index + 1}`, finishStatus, classActivity }
    }),
  )

  /** The papers of the learner whose homework the teacher reads, too. */
  const papersOf = (member: DemoMember): PaperToMark[] => {
    const learner = isTeacher(member) && company.findMember(member.name.replace('teacher', 'learner'))
    if (!learner) return []
    return attempts.of(learner, toMark).map(({ id, submitTime = 0, startTime, status, score }) => ({
      createTime: submitTime || startTime,
      targetId: id,
      submitTime: status === 5 ? null : submitTime,
      examRecord: {
        submitTime,
        score,
        exam: { sourceType: 1, name: toMark.name },
        member: { fullName: learner.fullName, organization: learner.organization },
      },
    }))
  }

  const reportsOf = perMember((member): ClassReport[] =>
    isTeacher(member)
      ? reports.map(([className, status, reportNum, reportNumFinish], index) => ({
          id: `report-${index + 1}`,
          createTime: Date.now() - index * day - 2 * hour,
          classInfo: { className },
          status,
          reportNum,
          reportNumFinish,
          endTime: Date.now() + (status > 1 ? -day : 5 * day),
        }))
      : [],
  )

  return {
    surveysOf,
    papersOf,
    reportsOf,
    countOf: (member) =>
      surveysOf(member).filter(({ finishStatus }) => finishStatus === 0).length +
      papersOf(member).filter(({ submitTime }) => !submitTime).length +
      works.toReview(member).filter(({ finishStatus }) => finishStatus === 3).length +
      reportsOf(member).filter(({ status }) => status < 2).length +
      approvals.listOf(member, 'unApproved').length,
  }
}

/** Survey, its name, the class; 0 not answered, 1 answered, 2 too late; 7: the class is closed. */
const surveys: [string, string, string, number, number][] = [
  ['survey-first-week', '实操班满意度评估', '急救员实操班', 0, 4],
  ['survey-lecturers', '讲师评估', '第一次带团队（冬季班）', 0, 4],
  ['survey-answered', '课程安排满意度', '急救员实操班', 1, 4],
  ['survey-managers', '结业满意度评估', '第一次带团队（秋季班）', 0, 7],
  ['survey-last-year', '去年的培训反馈', '第一次带团队（去年班）', 2, 7],
]

/** Class; 0 nobody named, 1 under way, 2 too late; places, people named. */
const reports: [string, number, number, number][] = [
  ['第一次带团队（春季班）', 0, 5, 0],
  ['急救员实操班（二期）', 1, 8, 3],
  ['内训师训练营', 2, 4, 4],
]
