/*
 * Builds the learning paths of the demo from compact stories. A story names its steps by title and
 * gives only what is special about it; createPaths joins the written stories, the year-long one
 * and the short ones, fills in defaults, numbers chapters and items, and looks up the resource
 * behind each title. Courses and titles must therefore be there to ask when it runs. Position in
 * the joined list decides several defaults, and position in a chapter decides the ids that
 * progress is kept under.
 */
import type {
  Region,
  RegionName,
  SubjectAnswer,
  SubjectChapter,
  SubjectItem,
  SubjectStyles,
} from '@/api/path'
import { itemTypes, sectionTypes } from '@/api/sectionTypes'
import { bannerPath, tallBannerPath } from '../../banners.ts'
import type { Demo } from '../../index.ts'
import { day } from '../../time.ts'
import { createTitles } from '../../titles.ts'
import { createCourses } from '../course/courses.ts'

/** A learning path, which the platform calls a subject. */
export type DemoPath = Omit<SubjectAnswer, 'studyProgress' | 'register' | 'registerMemberCount'> & {
  subjectType: number
  /**
   * Goes up by one whenever a member fetches the detail, so it is a live count and not just a
   * starting value.
   */
  visits: number
  /**
   * Compared with lumera to tell the paths of the two companies apart in the list filter.
   */
  companyId: string
  topicIds: string[]
  chapters: DemoChapter[]
}

/**
 * Progress is left out because it differs per member, while these items are shared by all. The
 * chapter route adds it for the one who asks.
 */
export type DemoItem = Omit<SubjectItem, 'progress'>
type DemoChapter = Omit<SubjectChapter, 'courseChapterSections'> & { courseChapterSections: DemoItem[] }

/**
 * Has no id yet: that follows from where the step stands.
 */
type Step = Omit<DemoItem, 'id'>
/**
 * Everything but id and name may be missing, as createPaths has a default or can do without.
 * Chapters and styles are replaced by the shorter chapters and regions below.
 */
type Story = Partial<Omit<DemoPath, 'chapters' | 'styles'>> & {
  id: string
  name: string
  /**
   * isOrdered ends up as learnSequence 1 on the chapter, and a missing one as 0.
   */
  chapters?: { name: string; isOrdered?: boolean; steps: Step[] }[]
  /**
   * Given here, it replaces the usual regions as a whole and isn't merged with them.
   */
  regions?: Partial<Record<RegionName, Region>>
}

/**
 * Works only because createPaths puts its default of 1 before the step's own fields. Optional
 * items don't hold a path back: finishing it looks at those with required 1.
 */
const elective = (step: Step): Step => ({ ...step, required: 0 })
/** Something that stands in its own area under this name. */
const step =
  (sectionType: number) =>
  (name: string): Step => ({ name, sectionType })
/**
 * For these makers the title is the key. createPaths hands it to titles.idOf to get the resource,
 * so a title changed here has to change in its own area as well.
 */
const course = step(itemTypes.course)
const exam = step(itemTypes.exam)
const survey = step(itemTypes.survey)
const assessment = step(itemTypes.assessment)
const task = step(itemTypes.task)
const live = step(itemTypes.live)
const meeting = step(itemTypes.class)
/**
 * {origin} has no dollar sign and so stays in the text as a placeholder. Having a url also means
 * that no resource is looked up, and the item's progress is what the app reports.
 */
const link = (name: string, page: string): Step => ({
  name,
  sectionType: itemTypes.link,
  url: `{origin}/app/pages/${page}`,
})
/** A picture that leads to another path. */
const tile = (name: string, pathId: string, thumbPath: string): Step => ({
  name,
  sectionType: itemTypes.link,
  url: `{origin}/#/study/subject/detail/${pathId}`,
  thumbPath,
})

const region = (name: string, enName: string, contentValue?: string): Region => ({
  name,
  enName,
  contentValue,
})
/**
 * A story that wants more spreads these into its own regions, as the newcomer path does. The open
 * week lists only the contents and so has no discussion.
 */
const usualRegions: Partial<Record<RegionName, Region>> = {
  content: region('课程目录', 'Contents'),
  discuss: region('讨论区', 'Discussion'),
}

/**
 * Add new stories at the end: the place in the list sets the default release date and department,
 * so one put in the middle shifts them for those behind it. The photo dates in here are worked out
 * when the module loads, the release dates each time createPaths runs.
 */
const stories: Story[] = [
  {
    id: 'subject-newcomer',
    name: '新员工三十天',
    description:
      '<p>从认识公司到独当一面：<strong>三十天，四个阶段</strong>。每个阶段学完，下一个阶段就会打开。</p><p>遇到问题，先问导师；导师不在，在讨论区留言，当天会有人回复。</p>',
    coverPath: bannerPath('newcomer', false),
    visits: 612,
    avgScore: 93,
    courseHour: 24,
    credit: 10,
    learnSequence: 1,
    topicIds: ['topic-newcomer', 'topic-store'],
    chapters: [
      {
        name: '第一阶段 认识公司',
        isOrdered: true,
        steps: [
          link('给新同事的一封信', 'service-standard'),
          course('新员工入职第一周'),
          elective(course('听懂顾客，说清方案')),
          survey('第一周感受调研'),
        ],
      },
      {
        name: '第二阶段 安全上岗',
        isOrdered: true,
        steps: [
          course('消防安全入门'),
          // Its next date may be some days away.
          elective(meeting('急救员实操班')),
          exam('上岗安全考试'),
        ],
      },
      {
        name: '第三阶段 走进门店',
        steps: [
          live('门店服务直播：把投诉变成回头客'),
          task('写一份门店观察日记，记录三次真实的接待，以及你会怎么做得更好'),
          elective(exam('服务细节小测')),
        ],
      },
      {
        name: '第四阶段 回顾与出发',
        steps: [assessment('导师评估'), task('三十天学习总结')],
      },
    ],
    courseAttachments: [
      {
        id: 'newcomer-guide',
        name: '消防安全手册',
        attachmentId: 'file-guide',
        attachmentType: sectionTypes.pdf,
      },
      {
        id: 'newcomer-map',
        name: '三楼疏散路线',
        attachmentId: 'file-map',
        attachmentType: sectionTypes.image,
      },
      {
        id: 'newcomer-book',
        name: '沟通的艺术（电子书）',
        attachmentId: 'file-customer-talk-1-6',
        attachmentType: sectionTypes.epub,
      },
    ],
    photos: ['newcomer', 'standard', 'live', 'contest', 'season', 'check'].map((name, index) => ({
      path: bannerPath(name, false),
      name: ['开学第一天', '第一次站柜台', '直播间里', '橱窗大赛', '春季上新', '安全检查'][index],
      createTime: Date.now() - (index + 2) * day,
      attachmentId: `photo-${name}`,
    })),
    regions: {
      ...usualRegions,
      download: region('学习资料', 'Files'),
      photo: region('往期瞬间', 'Moments'),
      announcement: region('开班通知', 'Notice', '本期新员工见面会改到周五下午三点，地点不变。'),
      'related-subject': region('接下来可以学', 'Learn next'),
      list: region('学习榜', 'Most studied'),
    },
  },
  {
    id: 'subject-manager',
    name: '店长成长之路',
    description: '<p>一关一关，从带好一个班次到带好一家店。</p>',
    coverPath: bannerPath('season', false),
    subjectType: 2,
    visits: 388,
    avgScore: 90,
    courseHour: 12,
    credit: 6,
    topicIds: ['topic-lead'],
    chapters: [
      {
        name: '带好一个班次',
        steps: [
          course('第一次带团队'),
          course('一对一沟通'),
          elective(course('高效会议八条')),
          exam('服务细节小测'),
        ],
      },
      {
        name: '管好货与钱',
        steps: [
          course('月末盘点流程'),
          course('收银差错怎么办'),
          link('门店服务标准', 'service-standard'),
          elective(course('促销价签规范')),
          elective(course('橱窗陈列的三个层次')),
        ],
      },
      {
        name: '带好一家店',
        steps: [course('投诉升级的判断'), survey('第一周感受调研'), task('写下你的门店三个月计划')],
      },
    ],
  },
  {
    id: 'subject-safety',
    name: '安全生产月必修',
    description: '<p>每一章里的内容要按顺序学，章节之间可以自由选择。</p>',
    coverPath: bannerPath('check', false),
    visits: 940,
    avgScore: 86,
    courseHour: 6,
    topicIds: ['topic-fire', 'topic-first-aid'],
    chapters: [
      {
        name: '防火',
        isOrdered: true,
        steps: [
          link('隐患清单', 'phrase-table'),
          course('消防安全入门'),
          course('充电区安全'),
          elective(course('现场安全检查三百条')),
          link('疏散承诺书', 'service-standard'),
        ],
      },
      {
        name: '急救',
        isOrdered: true,
        steps: [course('心肺复苏操作要点'), course('AED 的位置与使用')],
      },
    ],
  },
  {
    id: 'subject-service',
    name: '好服务的一百个细节',
    description: '<p>想从哪里开始都可以。</p>',
    coverPath: bannerPath('sales', false),
    visits: 1263,
    avgScore: 95,
    courseHour: 8,
    credit: 3,
    topicIds: ['topic-customer', 'topic-complaint'],
    chapters: [
      {
        name: '听',
        steps: [course('听懂顾客，说清方案'), link('门店服务标准', 'service-standard'), exam('服务细节小测')],
      },
      {
        name: '答',
        steps: [course('接听第一通电话'), elective(course('安抚情绪激动的顾客'))],
      },
    ],
  },
  {
    id: 'subject-open-week',
    name: '学习开放周',
    description: '<p>看、听、练、聊：八种方式，各试一次。</p>',
    coverPath: bannerPath('live', false),
    visits: 507,
    avgScore: 89,
    courseHour: 5,
    topicIds: ['topic-newcomer', 'topic-office'],
    chapters: [
      {
        name: '八种学习方式',
        steps: [
          course('如何写好一封邮件'),
          meeting('第一次带团队（冬季班）'),
          link('门店服务标准', 'service-standard'),
          live('门店服务直播：把投诉变成回头客'),
          task('写下你这周学到的一件事'),
          survey('第一周感受调研'),
          exam('服务细节小测'),
          assessment('讲师评估'),
        ],
      },
    ],
    regions: { content: region('课程目录', 'Contents') },
  },
  {
    id: 'subject-safety-page',
    name: '安全生产月专题页',
    visits: 274,
    url: '/subject/static-link/subject-safety-page',
    topicIds: ['topic-fire'],
    chapters: [
      {
        name: '安全生产月',
        steps: [
          tile('安全生产月必修', 'subject-safety', bannerPath('check', false)),
          tile('新员工三十天', 'subject-newcomer', tallBannerPath('newcomer')),
          tile('好服务的一百个细节', 'subject-service', bannerPath('sales', false)),
          tile('合作院校：零售管理', 'subject-partner', bannerPath('standard', false)),
          tile('店长成长之路', 'subject-manager', bannerPath('season', false)),
        ],
      },
    ],
  },
  {
    id: 'subject-partner',
    name: '合作院校：零售管理',
    visits: 95,
    subjectType: 3,
    url: '{origin}/app/pages/retail-college?session={token}',
    topicIds: ['topic-store'],
  },
  {
    id: 'subject-standard',
    name: '门店服务标准（网页）',
    visits: 133,
    url: '{origin}/app/pages/service-standard',
    topicIds: ['topic-store'],
  },
  {
    id: 'subject-finance',
    name: '财务系统上机实操',
    visits: 61,
    publishClient: 1,
    topicIds: ['topic-office'],
  },
]

/** As long as they come: three hundred lessons in twelve chapters, each in its order. */
const allYear: Story = {
  id: 'subject-all-year',
  name: '门店每日一课：全年三百讲',
  description: '<p>每天晨会一讲，一年学完。</p>',
  visits: 2380,
  avgScore: 91,
  courseHour: 120,
  topicIds: ['topic-store'],
  chapters: Array.from({ length: 12 }, (_, month) => ({
    name: `${month + 1} 月`,
    isOrdered: month % 2 === 0,
    steps: Array.from({ length: 25 }, (_, index): Step => ({
      name: `${month + 1} 月第 ${index + 1} 讲`,
      sectionType: itemTypes.course,
      resourceId: `weekly-${month * 25 + index + 1}`,
    })),
  })),
}

/**
 * The numbers are places of courses: 4 stands for the course with the id short-4. Their count
 * becomes the course hours, and the first one may lend its cover, so [4, 7] gives two hours and
 * perhaps the cover of short-4.
 */
const shortPaths: [name: string, topicId: string, courses: number[]][] = [
  ['急救三步走', 'topic-first-aid', [1, 2, 3]],
  ['仓库安全一周通', 'topic-fire', [4, 7]],
  ['橱窗与陈列', 'topic-store', [5, 9]],
  ['收银零差错', 'topic-store', [6, 10]],
  ['会员日作战手册', 'topic-store', [8, 9]],
  ['热线新人训练营', 'topic-customer', [11, 12]],
  ['投诉处理进阶', 'topic-complaint', [12, 13]],
  ['办公软件基础', 'topic-office', [14, 15]],
  ['会议与邮件', 'topic-office', [14, 16]],
  ['新经理的头九十天', 'topic-lead', [17, 18]],
  ['带教导师入门', 'topic-lead', [18, 16]],
  ['促销季准备', 'topic-store', [8, 9, 5]],
  ['退换货全流程', 'topic-complaint', [10, 12]],
  ['春节值班须知', 'topic-fire', [4, 1]],
]

/**
 * The second company. It is shared with the list route, which must compare with the same id that
 * createPaths hands out.
 */
export const lumera = 'company-lumera'

/**
 * Makes fresh path objects on each call, though the stories beneath are reused. Callers may change
 * top-level fields such as visits without touching the stories.
 */
export function createPaths({ of, company }: Demo): DemoPath[] {
  const titles = of(createTitles)
  const { courses } = of(createCourses)
  const short = shortPaths.map(([name, topicId, places], index): Story => {
    // Each place must have its course: a missing one would come out as undefined and break the
    // reading of its name below.
    const chosen = places.map((place) => courses.find(({ id }) => id === `short-${place}`)!)
    // The remainders spread special cases over the list so that they also meet. Index 11, which
    // becomes subject-short-12, belongs to lumera, has no cover and has a score of 0. Index 5 also
    // belongs to lumera without a cover, but scores 72 + 25 % 24 = 73. Scores other than 0 stay
    // between 72 and 95.
    return {
      id: `subject-short-${index + 1}`,
      name,
      subjectType: index % 5 === 4 ? 1 : 0,
      companyId: index % 6 === 5 ? lumera : company.organization.id,
      coverPath: index % 3 === 2 ? undefined : chosen[0]!.coverPath,
      avgScore: index % 4 === 3 ? 0 : 72 + ((index * 5) % 24),
      courseHour: places.length,
      topicIds: [topicId],
      chapters: [{ name, steps: chosen.map(({ name }) => course(name)) }],
    }
  })
  // The order of the fields matters: defaults first, then the story over them, then styles and
  // chapters, which are always built here. The index counts through the joined list. Nine stories
  // and the year come first, so the first short path has index 10, gets 30 + 970 % 400 = 200
  // visits and was released 44 days ago.
  return [...stories, allYear, ...short].map(
    ({ chapters = [], regions = usualRegions, ...story }, index) => ({
      subjectType: 0,
      visits: 30 + ((index * 97) % 400),
      companyId: company.organization.id,
      topicIds: [],
      learnSequence: 0,
      publishClient: 0,
      versionId: `${story.id}-v2`,
      releaseOrg: { name: company.departments[index % company.departments.length]!.name },
      releaseTime: Date.now() - (index + 1) * 4 * day,
      ...story,
      styles: JSON.stringify({
        regions: Object.entries(regions).map(([code, region]) => ({
          regionModule: { code: code as RegionName, display: true, ...region },
        })),
      } satisfies SubjectStyles),
      chapters: chapters.map(({ name, isOrdered, steps }, chapterIndex) => ({
        id: `${story.id}-${chapterIndex + 1}`,
        name,
        learnSequence: isOrdered ? 1 : 0,
        courseChapterSections: steps.map((step, stepIndex) => {
          // Path, chapter and step, counted from 1: subject-newcomer-1-4 is the survey that closes
          // the first chapter, and the finishPathItem command suggests that very id. Moving a step
          // renames it and those behind it.
          const id = `${story.id}-${chapterIndex + 1}-${stepIndex + 1}`
          // A url rules out a resource, an id given in the step comes next, and the title is the
          // last resort. The year's lessons bring their own ids: the first of the second month is
          // 1 * 25 + 0 + 1, so weekly-26, and the last is weekly-300.
          const resourceId = step.url ? undefined : (step.resourceId ?? titles.idOf(step.name))
          // The step comes after required, so an elective's 0 wins over the 1. The resource comes
          // last, so the value just worked out counts, even when it is undefined.
          return { id, referenceId: `reference-${id}`, courseId: story.id, required: 1, ...step, resourceId }
        }),
      })),
    }),
  )
}

/** A path as lists have it. */
export function rowOf(path: DemoPath) {
  // Picked by name to keep chapters, styles and attachments out of lists. A field that a row
  // should show has to be added to both lines.
  const { id, name, coverPath, description, subjectType, url, courseHour, credit, visits, avgScore } = path
  return { id, name, coverPath, description, subjectType, url, courseHour, credit, visits, avgScore }
}
