/*
 * Turns short drafts of a class's lessons and other activities into full activities with real
 * timestamps. Drafts count their days from today, so the timetable moves along with the calendar
 * and keeps its mix of past, current and coming entries. activitiesOf picks the drafts by class
 * id, then fills in ids, titles, defaults and sections. Most drafts are fixed lists, while academy
 * computes its lessons from the start and end of the class it is given.
 */
import type { ClassActivity, ClassSection, Requirement } from '@/api/class/tasks'
import { day, dayStart, hour, minute } from '../../time.ts'
import type { Titles } from '../../titles.ts'
import type { DemoClass } from './classes.ts'

/**
 * Start and end are plain numbers in milliseconds here. A stageId refers to the id of a DemoStage.
 */
export type DemoActivity = Omit<
  ClassActivity,
  | 'activityId'
  | 'startTime'
  | 'endTime'
  | 'classStudentActivityProgress'
  | 'classroomAddress'
  | 'classroomInfo'
> & {
  startTime: number
  endTime: number
  classroom?: string
  stageId?: string
}
export type DemoStage = { id: string; name: string; requirements: Requirement[] }

/**
 * The type asks only for businessType and at, but a draft also needs a businessName or a
 * businessId: without a name, activitiesOf looks the title up by businessId.
 */
type Draft = Pick<DemoActivity, 'businessType'> &
  Partial<DemoActivity> & {
    /** Days from today, and hours of that day. */
    at: [day: number, from: number, to: number]
    parts?: Pick<ClassSection, 'businessType' | 'businessId'>[]
  }

const lecturers = (...names: string[]): Pick<DemoActivity, 'activityLectures'> => ({
  activityLectures: names.map((lecturerName) => ({ lecturerName })),
})
const courseware = [
  { attachId: 'lead-1', attachmentId: 'file-guide', name: '第一课讲义.pdf' },
  { attachId: 'lead-2', attachmentId: 'file-low-definition', name: 'briefing.mp4', attachName: '班前会示范' },
  { attachId: 'lead-3', attachmentId: 'file-groups', name: '小组名单.xlsx' },
]

/**
 * Calling levels above its declaration works because function declarations are hoisted; as a const
 * arrow function it would throw when the module loads.
 */
const stages: DemoStage[] = [
  { id: 'stage-role', name: '第一阶段 从同事到组长', requirements: levels(2, 4) },
  { id: 'stage-task', name: '第二阶段 布置与跟进', requirements: levels(2, 3) },
  { id: 'stage-talk', name: '第三阶段 反馈与谈话', requirements: levels(1, 2) },
]

/**
 * The arguments only set mustNum: levels(2, 4) asks for 2 at assessment 1 and 4 at assessment 2.
 * The remaining numbers are the same for each stage.
 */
function levels(passed: number, excellent: number): Requirement[] {
  return [
    { assessment: 1, mustNum: passed, academicMustNum: 1, mustCourseHour: 150 },
    { assessment: 2, mustNum: excellent, academicMustNum: 2, mustCourseHour: 300, chooseNum: 0 },
  ]
}

/**
 * A draft's position becomes part of its activity id, so inserting one in the middle renames those
 * after it. Hours may run past 24 to span several days: [-3, 12, 24 * 10] starts at noon three
 * days ago and ends ten days after that day's midnight, seven days from today.
 */
const leadership: Draft[] = [
  {
    at: [-3, 9, 11.5],
    businessType: 0,
    businessName: '开班：角色的变化',
    stageId: 'stage-role',
    classroom: '3 楼 302 教室',
    businessAttachments: courseware,
    ...lecturers('周启明'),
  },
  { at: [-3, 0, 23.9], businessType: 8, businessId: 'fire-safety', stageId: 'stage-role' },
  {
    at: [-3, 12, 24 * 10],
    businessType: 2,
    businessId: 'assessment-opening',
    stageId: 'stage-role',
    required: false,
  },
  {
    at: [0, 9, 11.5],
    businessType: 0,
    businessName: '布置任务：说清楚，也听得懂',
    stageId: 'stage-task',
    classroom: '3 楼 302 教室',
    businessAttachments: courseware,
    parts: [
      { businessType: 2, businessId: 'task-brief' },
      { businessType: 1, businessId: 'exam-lead-quiz' },
    ],
    ...lecturers('周启明', '陈若溪'),
  },
  { at: [0, 0, 23.9], businessType: 1, businessId: 'exam-lead', stageId: 'stage-task' },
  { at: [0, 0, 23.9], businessType: 5, businessId: 'task-inspection', stageId: 'stage-task' },
  { at: [0, 0, 30], businessType: 3, businessId: 'survey-team', stageId: 'stage-task', required: false },
  { at: [0, 0, 23.9], businessType: 4, businessId: 'live-service', stageId: 'stage-task', required: false },
  // Tomorrow nobody has to be anywhere.
  {
    at: [2, 14, 17],
    businessType: 0,
    businessName: '反馈谈话练习',
    stageId: 'stage-talk',
    classroom: '3 楼 305 教室',
    ...lecturers('陈若溪', '顾南乔'),
  },
  { at: [2, 17, 24], businessType: 2, businessId: 'survey-lecturers', stageId: 'stage-talk' },
  { at: [9, 9, 11], businessType: 7, businessId: 'exam-lead-final', stageId: 'stage-talk' },
  { at: [20, 9, 11], businessType: 9, businessId: 'exam-lead-retake' },
]

/** The same class in autumn: everybody has passed, and some have forgotten to say how they liked it. */
const autumn: Draft[] = [
  {
    at: [-88, 9, 11.5],
    businessType: 0,
    businessName: '开班：角色的变化',
    stageId: 'stage-role',
    ...lecturers('周启明'),
  },
  { at: [-80, 0, 23.9], businessType: 2, businessId: 'assessment-autumn-plan', stageId: 'stage-role' },
  {
    at: [-76, 9, 11.5],
    businessType: 0,
    businessName: '团队目标怎么定',
    stageId: 'stage-task',
    ...lecturers('周启明', '陈若溪'),
  },
  {
    at: [-70, 14, 17],
    businessType: 0,
    businessName: '反馈谈话练习',
    stageId: 'stage-talk',
    ...lecturers('陈若溪'),
  },
  { at: [-70, 9, 11], businessType: 7, businessId: 'exam-autumn', stageId: 'stage-talk' },
  { at: [-60, 0, 24 * 14], businessType: 2, businessId: 'assessment-autumn', stageId: 'stage-talk' },
]

/** A lesson every fourth day; each fifth one is a course to study alone. */
function academy({ startTime, endTime }: DemoClass): Draft[] {
  // Whole days from now to the start and the end of the class, negative for the past, since drafts
  // count from today and not from the start of the class.
  const first = Math.round((startTime - Date.now()) / day)
  const last = Math.round((endTime - Date.now()) / day)
  const topics = ['看懂日报', '选品与陈列', '排班与人效', '损耗与盘点', '会员与复购', '片区协同']
  // One lesson for each full four days: a span of 30 days gives 7 lessons, the last one 24 days
  // after the first. A span under four days gives none.
  const lessons = Array.from({ length: Math.floor((last - first) / 4) }, (_, index): Draft => {
    const at: Draft['at'] = [first + index * 4, 14, 16]
    // Indexes 4, 9, 14 and so on become weekly-5, weekly-10, weekly-15. They carry no
    // businessName, so their titles come from the businessId.
    if (index % 5 === 4) return { at, businessType: 8, businessId: `weekly-${index + 1}` }
    return {
      at,
      businessType: 0,
      businessName: `${topics[index % topics.length]}（第 ${index + 1} 课）`,
      ...lecturers(index % 2 ? '周启明' : '陈若溪'),
    }
  })
  // Counted from today and not from the class dates: it opened 40 days ago and closed 10 days ago.
  // Being last, its activity id depends on how many lessons come before it.
  return [...lessons, { at: [-40, 0, 24 * 30], businessType: 2, businessId: 'assessment-season' }]
}

const aid: Draft[] = [
  {
    at: [6, 9, 17],
    businessType: 0,
    businessName: '心肺复苏',
    classroom: '实训室',
    ...lecturers('周启明'),
  },
  {
    at: [7, 9, 17],
    businessType: 0,
    businessName: '止血与包扎',
    classroom: '实训室',
    ...lecturers('周启明'),
  },
  { at: [8, 9, 12], businessType: 7, businessId: 'exam-first-aid' },
]

/** What has no name of its own is called what the thing behind it is called. */
export function activitiesOf(
  info: DemoClass,
  titles: Titles,
): { activities: DemoActivity[]; stages: DemoStage[] } {
  // academy runs on each call, whichever class is asked for; the other lists are constants shared
  // between calls. A class id without an entry gets no activities.
  const drafts: Partial<Record<string, Draft[]>> = {
    'class-lead': leadership,
    'class-autumn': autumn,
    'class-academy': academy(info),
    'class-first-aid': aid,
  }
  const today = dayStart(Date.now())
  const activities = (drafts[info.id] ?? []).map(
    ({ at: [from, begin, end], parts, ...draft }, index): DemoActivity => {
      const id = `${info.id}-activity-${index}`
      const businessName = draft.businessName ?? titles.of(draft.businessId!)
      const startTime = today + from * day + begin * hour
      // An end of 23.9 stands for the last minute of the day: 23.9 hours is 23:54, and five
      // minutes more make it 23:59.
      const endTime = today + from * day + end * hour + (end === 23.9 ? 5 * minute : 0)
      // Order matters: the draft is spread over the defaults, so required: false or its own
      // businessId wins, and businessName follows so that the looked-up title is kept.
      return {
        id,
        businessId: id,
        required: true,
        courseHour: 150,
        startTime,
        endTime,
        ...draft,
        businessName,
        activitySections: (parts ?? []).map((part, place) => ({
          id: `${id}-part-${place}`,
          activityId: id,
          name: titles.of(part.businessId),
          ascriptionActivityName: businessName,
          startTime,
          // What a lesson leaves to do can be done after it.
          endTime: endTime + 7 * day,
          ...part,
        })),
      }
    },
  )
  // The same stages array is handed out on each call, so a change made to it would show in every
  // class that gets it. Activities keep their stageId even when the list is empty.
  return { activities, stages: info.assessmentType === 2 ? stages : [] }
}
