/*
 * Sets up the classes of the demo and narrows one to its readable part. createClasses writes each
 * class as a short draft, classOf fills in the defaults, and infoOf later picks the fields for the
 * outside, leaving out places, nominations and head counts. All dates are counted from the moment
 * of creation, so the same classes are running, ahead or over whenever the demo starts.
 * classrooms.ts builds students, groups and sessions from these records.
 */
import type { ClassRow } from '@/api/activity'
import type { ClassInfo } from '@/api/class/classInfo'
import type { Summary } from '@/api/summaries'
import type { Demo } from '../../index.ts'
import { only } from '../../lists.ts'
import { day, hour } from '../../time.ts'
import { signPicture } from '../course/covers.ts'

/** A class with what only its staff know. */
export type DemoClass = Summary &
  ClassRow &
  ClassInfo & {
    /**
     * Naming these fields here makes them required, whatever the joined types say about them.
     */
    className: string
    /**
     * classrooms.ts relies on two values: 5 adds a session open right now and one soon after it,
     * and 7 counts as closed when it works out whether a member has finished.
     */
    status: ClassInfo['status']
    organization: { name: string }
    /**
     * In milliseconds, like the other times here. Arrival times of the strangers and the opening
     * of arrival are worked out from it.
     */
    startTime: number
    endTime: number
    implementOrganization: { name: string }
    /** How many may come; missing: everybody. */
    places?: number
    /** Whoever enrols has to be accepted. */
    isReviewed?: boolean
    /** How many strangers are there already. */
    studentNum: number
    /** Strangers whom their departments have put forward, and by which nomination. */
    nominated?: [stranger: number, nominationId: string][]
    /** Every colleague of `learner` has been in it from the beginning. */
    isOurs?: boolean
    /** 2: people arrive before the first session. */
    isReport: 1 | 2
  }

/**
 * The fields without a sensible default have to be given; the rest may be left to classOf.
 */
type Draft = Pick<DemoClass, 'id' | 'className' | 'status' | 'startTime' | 'endTime' | 'studentNum'> &
  Partial<DemoClass> & { organization: { name: string } }

/**
 * The draft is spread last, so whatever it sets wins over the defaults. joinNumber adds the
 * learner to a class of ours: 35 strangers in class-lead make 36. Enrolment opens 30 days before
 * the start unless the draft says otherwise: class-first-aid starts in 6 days, so it opened 24
 * days ago, while class-spring sets its own date 20 days ahead.
 */
const classOf = (draft: Draft): DemoClass => ({
  classType: 1,
  assessmentType: 1,
  signType: 1,
  isReport: 1,
  implementOrganization: draft.organization,
  joinNumber: draft.studentNum + (draft.isOurs ? 1 : 0),
  courseHour: 0,
  credit: 0,
  registerTime: draft.startTime - 30 * day,
  ...draft,
})

/** What everybody may read of a class. */
export const infoOf = (info: DemoClass): ClassInfo =>
  only(
    info,
    'id',
    'className',
    'coverPath',
    'status',
    'classType',
    'assessmentType',
    'chapterSortStudy',
    'showRanking',
    'rankingRule',
    'signType',
    'courseHour',
    'credit',
    'startTime',
    'endTime',
    'trainPlace',
    'trainTarget',
    'trainContent',
    'trainObject',
    'topics',
    'isRegisterReason',
    'registerTime',
    'registerEndTime',
  )

/** One that runs today, one for a whole year, two to enrol in, a full one, a closed one, and one held elsewhere. */
export function createClasses({ files }: Demo): DemoClass[] {
  // Read once, so that all dates keep their exact distance from each other, such as the three
  // hours of class-barista.
  const now = Date.now()
  const people = { name: '人力资源部' }
  const safety = { name: '安全生产部' }
  // Ids must begin with 'class-': confirming arrival checks for it, and session ids are made by
  // cutting it off. studentNum may not outgrow the 520 strangers in classrooms.ts; 519 is the
  // largest here. The nominated numbers 24 and 27 lie outside the first 24 strangers of
  // class-first-aid, so these two come on top of them. class-barista is full because places equals
  // studentNum.
  return [
    classOf({
      id: 'class-lead',
      className: '第一次带团队（冬季班）',
      status: 5,
      organization: people,
      startTime: now - 3 * day,
      endTime: now + 25 * day,
      studentNum: 35,
      isOurs: true,
      assessmentType: 2,
      chapterSortStudy: 1,
      showRanking: 1,
      isReport: 2,
      courseHour: 2400,
      credit: 350,
      trainPlace: '上海市静安区江场路 1228 号 3 楼培训中心',
      trainTarget: '<p>四周之后，你能布置任务、给出反馈，也能开好一场<strong>十分钟的班前会</strong>。</p>',
      trainContent:
        '<ol><li>从同事到组长：角色的变化</li><li>布置任务与跟进</li><li>反馈与谈话</li><li>班前会与排班</li></ol>',
      trainObject: '<p>过去六个月内第一次带团队的组长、副店长。</p>',
      topics: [{ topicId: 'topic-lead' }, { topicId: 'topic-customer' }],
    }),
    classOf({
      id: 'class-academy',
      className: '店长年度学院：每月一课，从门店到片区',
      coverPath: signPicture(files, 'store-2', '#328b75', '#7bc8ac'),
      status: 5,
      organization: people,
      startTime: now - 120 * day,
      endTime: now + 280 * day,
      studentNum: 519,
      isOurs: true,
      assessmentType: 3,
      showRanking: 1,
      rankingRule: 1,
      courseHour: 9600,
      credit: 1200,
      trainPlace: '各片区会议室，线上同步',
      trainTarget: '<p>用一年时间，学会看懂一家门店的经营。</p>',
      topics: [{ topicId: 'topic-lead' }, { topicId: 'topic-store' }],
    }),
    classOf({
      id: 'class-first-aid',
      className: '急救员实操班',
      coverPath: signPicture(files, 'first-aid-kit', '#d45a4d', '#fc9b83'),
      status: 3,
      organization: safety,
      startTime: now + 6 * day,
      endTime: now + 8 * day,
      studentNum: 24,
      nominated: [
        [24, 'report-0'],
        [27, 'report-2'],
      ],
      isReviewed: true,
      isRegisterReason: 1,
      registerEndTime: now + 4 * day,
      courseHour: 1600,
      credit: 200,
      trainPlace: '安全生产部实训室',
      trainTarget: '<p>能独立完成心肺复苏和止血包扎，通过考核后获得急救员证。</p>',
      trainContent: '<p>两天实操，半天考核。请穿便于活动的衣服。</p>',
      trainObject: '<p>每家门店至少一人。</p>',
      topics: [{ topicId: 'topic-first-aid' }],
    }),
    classOf({
      id: 'class-office',
      className: '表格与报表提速班',
      coverPath: signPicture(files, 'table', '#4f7a9d', '#93bad5'),
      status: 3,
      organization: people,
      startTime: now + 10 * day,
      endTime: now + 11 * day,
      studentNum: 18,
      registerEndTime: now + 8 * day,
      courseHour: 600,
      trainPlace: '线上直播',
      trainTarget: '<p>把每天半小时的报表，做成五分钟。</p>',
      topics: [{ topicId: 'topic-office' }],
    }),
    classOf({
      id: 'class-barista',
      className: '手冲咖啡体验课',
      coverPath: signPicture(files, 'cup', '#ce6f31', '#faad67'),
      status: 3,
      organization: people,
      startTime: now + 4 * day,
      endTime: now + 4 * day + 3 * hour,
      studentNum: 12,
      places: 12,
      registerEndTime: now + 3 * day,
      trainPlace: '总部一楼咖啡角',
    }),
    classOf({
      id: 'class-spring',
      className: '内训师认证（春季班）',
      status: 3,
      organization: people,
      startTime: now + 70 * day,
      endTime: now + 75 * day,
      studentNum: 0,
      registerTime: now + 20 * day,
      registerEndTime: now + 50 * day,
      courseHour: 2000,
      credit: 300,
    }),
    classOf({
      id: 'class-mba',
      className: '零售管理高级研修班（外派）',
      coverPath: signPicture(files, 'graduation-cap', '#3f5aa6', '#8ea6e6'),
      status: 5,
      organization: people,
      startTime: now - 20 * day,
      endTime: now + 100 * day,
      studentNum: 8,
      registerEndTime: now - 25 * day,
      trainType: 1,
    }),
    classOf({
      id: 'class-autumn',
      className: '第一次带团队（秋季班）',
      status: 7,
      organization: people,
      startTime: now - 90 * day,
      endTime: now - 60 * day,
      studentNum: 40,
      isOurs: true,
      assessmentType: 2,
      courseHour: 2400,
      credit: 350,
      trainPlace: '上海市静安区江场路 1228 号 3 楼培训中心',
    }),
  ]
}
