import type { ClassActivity, ClassSection, Requirement } from '@/api/class/tasks'
import { day, hour, minute } from '../../time.ts'
import type { DemoClass } from './classes.ts'

export type DemoActivity = Omit<ClassActivity, 'startTime' | 'endTime' | 'classStudentActivityProgress'> & {
  startTime: number
  endTime: number
  stageId?: string
  /** Done by everybody from the beginning. */
  isDone?: boolean
}
export type DemoStage = { id: string; name: string; requirements: Requirement[] }

/** The company stands in Shanghai: its days begin there. */
const shift = 8 * hour
export const dayStart = (time: number): number => Math.floor((time + shift) / day) * day - shift
export const dayOf = (time: number): string => new Date(time + shift).toISOString().slice(0, 10)

type Draft = Pick<DemoActivity, 'businessType' | 'businessName'> &
  Partial<DemoActivity> & {
    /** Days from today, and hours of that day. */
    at: [day: number, from: number, to: number]
    parts?: (Pick<ClassSection, 'businessType' | 'name' | 'businessId'> & Partial<ClassSection>)[]
  }

const lecturers = (...names: string[]): Pick<DemoActivity, 'activityLectures'> => ({
  activityLectures: names.map((lecturerName) => ({ lecturerName })),
})
const courseware = [
  { attachId: 'lead-1', attachmentId: 'file-guide', name: '第一课讲义.pdf' },
  { attachId: 'lead-2', attachmentId: 'file-low-definition', name: 'briefing.mp4', attachName: '班前会示范' },
]

const stages: DemoStage[] = [
  { id: 'stage-role', name: '第一阶段 从同事到组长', requirements: levels(2, 4) },
  { id: 'stage-task', name: '第二阶段 布置与跟进', requirements: levels(2, 3) },
  { id: 'stage-talk', name: '第三阶段 反馈与谈话', requirements: levels(1, 2) },
]

function levels(passed: number, excellent: number): Requirement[] {
  return [
    { assessment: 1, mustNum: passed, academicMustNum: 1, mustCourseHour: 150 },
    { assessment: 2, mustNum: excellent, academicMustNum: 2, mustCourseHour: 300, chooseNum: 0 },
  ]
}

const leadership: Draft[] = [
  {
    at: [-3, 9, 11.5],
    businessType: 0,
    businessName: '开班：角色的变化',
    stageId: 'stage-role',
    isDone: true,
    classroomAddress: '3 楼 302 教室',
    businessAttachments: courseware,
    ...lecturers('周启明'),
  },
  {
    at: [-3, 0, 23.9],
    businessType: 8,
    businessName: '消防安全入门',
    businessId: 'fire-safety',
    stageId: 'stage-role',
    isDone: true,
  },
  {
    at: [0, 9, 11.5],
    businessType: 0,
    businessName: '布置任务：说清楚，也听得懂',
    stageId: 'stage-task',
    classroomAddress: '3 楼 302 教室',
    businessAttachments: courseware,
    parts: [
      { businessType: 2, name: '写一份学习总结', businessId: 'task-summary' },
      { businessType: 1, name: '随堂小测', businessId: 'exam-entry-1' },
    ],
    ...lecturers('周启明', '陈若溪'),
  },
  {
    at: [0, 0, 23.9],
    businessType: 1,
    businessName: '安全知识考试',
    businessId: 'exam-safety',
    stageId: 'stage-task',
  },
  {
    at: [0, 0, 23.9],
    businessType: 5,
    businessName: '门店消防自查记录',
    businessId: 'task-inspection',
    stageId: 'stage-task',
  },
  {
    at: [0, 0, 30],
    businessType: 3,
    businessName: '年度培训需求调研',
    businessId: 'survey-training',
    stageId: 'stage-task',
    required: false,
  },
  {
    at: [0, 0, 23.9],
    businessType: 4,
    businessName: '门店服务直播：把投诉变成回头客',
    businessId: 'live-service',
    stageId: 'stage-task',
    required: false,
  },
  // Tomorrow nobody has to be anywhere.
  {
    at: [2, 14, 17],
    businessType: 0,
    businessName: '反馈谈话练习',
    stageId: 'stage-talk',
    classroomAddress: '3 楼 305 教室',
    ...lecturers('陈若溪'),
  },
  {
    at: [2, 17, 24],
    businessType: 2,
    businessName: '课程评估',
    businessId: 'survey-lecturers',
    stageId: 'stage-talk',
  },
  {
    at: [9, 9, 11],
    businessType: 7,
    businessName: '结业考试',
    businessId: 'exam-service',
    stageId: 'stage-talk',
  },
  { at: [20, 9, 11], businessType: 9, businessName: '结业考试（补考）', businessId: 'exam-entry-6' },
]

/** A lesson every fourth day. */
function academy({ startTime, endTime }: DemoClass): Draft[] {
  const first = Math.round((startTime - Date.now()) / day)
  const last = Math.round((endTime - Date.now()) / day)
  const months = ['看懂日报', '选品与陈列', '排班与人效', '损耗与盘点', '会员与复购', '片区协同']
  return Array.from({ length: Math.floor((last - first) / 4) }, (_, index) => ({
    at: [first + index * 4, 14, 16],
    businessType: index % 5 === 4 ? 8 : 0,
    businessName: `${months[index % months.length]}（第 ${index + 1} 课）`,
    businessId: 'fire-safety',
    isDone: first + index * 4 < 0,
    ...lecturers(index % 2 ? '周启明' : '陈若溪'),
  }))
}

const aid: Draft[] = [
  {
    at: [6, 9, 17],
    businessType: 0,
    businessName: '心肺复苏',
    classroomAddress: '实训室',
    ...lecturers('周启明'),
  },
  {
    at: [7, 9, 17],
    businessType: 0,
    businessName: '止血与包扎',
    classroomAddress: '实训室',
    ...lecturers('周启明'),
  },
  { at: [8, 9, 12], businessType: 7, businessName: '急救员考核', businessId: 'exam-to-mark' },
]

export function activitiesOf(info: DemoClass): { activities: DemoActivity[]; stages: DemoStage[] } {
  const drafts: Partial<Record<string, Draft[]>> = {
    'class-lead': leadership,
    'class-autumn': leadership.map(({ at: [from, ...hours], ...draft }) => ({
      ...draft,
      isDone: true,
      at: [from - 85, ...hours],
    })),
    'class-academy': academy(info),
    'class-first-aid': aid,
  }
  const today = dayStart(Date.now())
  const activities = (drafts[info.id] ?? []).map(
    ({ at: [from, begin, end], parts, ...draft }, index): DemoActivity => {
      const id = `${info.id}-activity-${index}`
      return {
        id,
        businessId: id,
        required: true,
        courseHour: 150,
        startTime: today + from * day + begin * hour,
        endTime: today + from * day + end * hour + (end === 23.9 ? 5 * minute : 0),
        ...draft,
        activitySections: (parts ?? []).map((part, place) => ({
          id: `${id}-part-${place}`,
          activityId: id,
          ascriptionActivityName: draft.businessName,
          ...part,
        })),
      }
    },
  )
  return { activities, stages: info.assessmentType === 2 ? stages : [] }
}
