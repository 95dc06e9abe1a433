/*
 * Builds the demo's courses from short stories: some written by hand, some from a table of short
 * courses, and an archive of a thousand weekly ones. createCourses reads the media folder once,
 * then runs each story through build, which fills in defaults, gives chapters and lessons their
 * ids by place, and uploads a separate file for each lesson that names one. Ids therefore hang on
 * order, and one story spells such an id out in its links. The archive goes through the same build
 * but comes back as a list of its own.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Category, Chapter, CourseAnswer, CourseCompany, Section } from '@/api/course'
import { sectionTypes } from '@/api/sectionTypes'
import { pathOf } from '../../files.ts'
import type { Demo } from '../../index.ts'
import { day, dayOf, timeOf } from '../../time.ts'

export type DemoCourse = Omit<CourseAnswer, 'courseChapters'> & {
  courseChapters: Chapter[]
  visits: number
  companyId: string
  categoryId: string
  topicIds: string[]
  /** It still stands in lists that were loaded before, but nobody can open it. */
  isWithdrawn?: boolean
}

/**
 * The partner course below names company-lumera as its company, so the two ids have to stay the
 * same.
 */
export const courseCompanies: CourseCompany[] = [
  { id: '', name: 'allCourse' },
  { id: 'c0a80001-0000-4000-8000-000000000001', name: 'Orvane学堂', shortName: 'Orvane' },
  { id: 'company-lumera', name: 'Lumera商贸有限公司', shortName: 'Lumera商贸' },
  { id: 'other', name: 'otherCourse' },
]

/**
 * A flat list in which parentId makes the tree, up to four levels deep: cat-sales, cat-store,
 * cat-store-1, cat-store-1-a. The seven store categories get their numbers from their place, so 盘点
 * as the fourth is cat-store-4. Courses below refer to these numbers, so a new name belongs at the
 * end, or they would land in other categories.
 */
export const courseCategories: Category[] = [
  { id: 'cat-safety', name: '安全生产' },
  { id: 'cat-fire', name: '消防', parentId: 'cat-safety' },
  { id: 'cat-fire-basics', name: '消防基础', parentId: 'cat-fire' },
  { id: 'cat-fire-check', name: '现场检查', parentId: 'cat-fire' },
  { id: 'cat-aid', name: '急救', parentId: 'cat-safety' },
  { id: 'cat-sales', name: '销售与服务' },
  { id: 'cat-store', name: '门店', parentId: 'cat-sales' },
  ...['接待顾客', '商品陈列', '收银', '盘点', '会员', '促销', '售后'].map((name, index) => ({
    id: `cat-store-${index + 1}`,
    name,
    parentId: 'cat-store',
  })),
  { id: 'cat-store-1-a', name: '开场白', parentId: 'cat-store-1' },
  { id: 'cat-store-1-b', name: '了解需求', parentId: 'cat-store-1' },
  { id: 'cat-hotline', name: '热线', parentId: 'cat-sales' },
  { id: 'cat-growth', name: '职场成长' },
  { id: 'cat-newcomer', name: '新员工', parentId: 'cat-growth' },
  { id: 'cat-office', name: '办公技能', parentId: 'cat-growth' },
  { id: 'cat-archive', name: '往期周课' },
]

const { pdf, image, url, scorm, mp3, mp4, epub, task, exam, survey, assessment, kj, onlineVideo } =
  sectionTypes

/** What a section of the story says; ids and the rest follow from its place. */
type Lesson = { name: string; sectionType: Section['sectionType']; file?: string } & Partial<Section>

/**
 * Name and film are independent: lessons that name no file show the same default one under their
 * own names, and each still gets its own file id.
 */
const video = (name: string, file = 'extinguisher.mp4'): Lesson => ({ name, sectionType: mp4, file })
const audio = (name: string): Lesson => ({ name, sectionType: mp3, file: 'service-voice.mp3' })
const document = (name: string, file = 'safety-guide.pdf'): Lesson => ({ name, sectionType: pdf, file })
const picture = (name: string, file: string): Lesson => ({ name, sectionType: image, file })
/**
 * Only the page is filled in here. `{origin}` has no dollar sign, so it stays in the url as plain
 * text, as it does in the descriptions below. There is no `file`, so nothing is uploaded and build
 * gives the section a `resource-` id.
 */
const link = (name: string, page: string): Lesson => ({
  name,
  sectionType: url,
  url: `{origin}/app/pages/${page}`,
})

/**
 * Leaves out what build makes. Visits, company and topics come back as optional, because build has
 * a default for each.
 */
type Story = Omit<DemoCourse, 'courseChapters' | 'visits' | 'companyId' | 'topicIds'> &
  Partial<Pick<DemoCourse, 'visits' | 'companyId' | 'topicIds'>> & {
    /**
     * isOrdered ends up as the chapter's learnSequence: 1 when true, otherwise 0.
     */
    chapters: { name: string; isOrdered?: boolean; lessons: Lesson[] }[]
  }

/** Laid out on an editor's wide screen. */
const customerTalk = `
  <p>来自<strong>华东门店</strong>的真实对话，附录音、案例和练习。先看<a href="{origin}/#/study/course/detail/fire-safety">消防安全入门</a>，
  再读<a href="{origin}/app/pages/service-standard" target="_top">门店服务标准</a>。</p>
  <p><img src="{origin}/app/files/file-map/floor.jpg" alt="三楼疏散路线" width="960" style="width: 960px; height: 640px"></p>
  <table border="1" width="900"><tbody>
    <tr><td>顾客说</td><td>背后的意思</td><td>可以这样回答</td><td>不要这样说</td><td>练习录音</td></tr>
    <tr><td>我再看看</td><td>还没有看到合适的，也不想被催</td><td>您先看，我把两款放在一起，方便您比较</td><td>这款就剩最后一件了</td><td>第 1 段</td></tr>
  </tbody></table>
  <p>录音编号 SH-20260312-STORE-0417-RECEPTION-CONVERSATION-WITH-SUBTITLES-FINAL-VERSION</p>`

/** Copied from a word processor. */
const firstWeek = `
  <div style="width: 800px"><p style="text-indent: 2em">按顺序完成五天的学习，认识公司、制度和同事；每天学完以后，请和导师聊十分钟，说说今天最意外的是什么。</p>
  <article><header>学完之后，你能</header><ol><li>说出公司的三条服务承诺</li><li>找到最近的安全出口</li><li>独立提交报销和请假</li></ol></article>
  <table width="800"><caption>五天安排</caption><thead><tr><th>时间</th><th>上午</th><th>下午</th></tr></thead><tbody>
    <tr><td>第一天</td><td rowspan="2">课堂</td><td>参观</td></tr><tr><td>第二天</td><td>考试</td></tr><tr><td>第五天</td><td colspan="2">回顾</td></tr>
  </tbody></table></div>`

/**
 * A course further down gets an older shelving date, three days for each step. The daily lessons
 * are twelve chapters of 25, so they alone make 300 sections, each with its own file record; their
 * odd months are ordered, since the count starts from 0. The three `file-lost-` ids are not
 * uploaded by createCourses, so those lessons point to none of its files.
 */
const stories: Story[] = [
  {
    id: 'fire-safety',
    name: '消防安全入门',
    description: '<p>十分钟学会使用灭火器，认清疏散路线。每位同事入职三十天内完成。</p>',
    lecturer: '周启明',
    addType: 2,
    avgScore: 92,
    credit: 2,
    courseHour: 1,
    categoryId: 'cat-fire-basics',
    topicIds: ['topic-fire', 'topic-newcomer'],
    courseAttachments: [
      { id: 'attachment-guide', name: '消防安全手册', attachmentId: 'file-guide', attachmentType: pdf },
      { id: 'attachment-map', name: '三楼疏散路线', attachmentId: 'file-map', attachmentType: image },
    ],
    chapters: [
      {
        name: '第一章 认识火灾',
        isOrdered: true,
        lessons: [
          video('灭火器的使用'),
          document('消防安全手册'),
          { ...picture('灭火器怎么选', 'fire-classes.jpg'), required: 0 },
        ],
      },
      {
        name: '第二章 疏散与自救',
        lessons: [
          video('火场逃生三要点', 'escape.mp4'),
          picture('三楼疏散路线', 'escape-map.jpg'),
          { name: '灭火器小测验', sectionType: scorm, attachmentId: 'fire-quiz' },
        ],
      },
    ],
  },
  {
    id: 'first-week',
    name: '新员工入职第一周',
    description: firstWeek,
    lecturer: '陈若溪',
    addType: 2,
    learnSequence: 1,
    avgScore: 88,
    credit: 4,
    courseHour: 3,
    categoryId: 'cat-newcomer',
    topicIds: ['topic-newcomer'],
    chapters: [
      { name: '第一天 认识公司', isOrdered: true, lessons: [audio('欢迎加入'), document('员工手册')] },
      {
        name: '第二天 安全与制度',
        isOrdered: true,
        lessons: [
          video('办公区安全'),
          { name: '入职安全考试', sectionType: exam, resourceId: 'exam-first-week' },
        ],
      },
      {
        name: '第五天 回顾',
        lessons: [
          { name: '第一周感受调研', sectionType: survey, resourceId: 'survey-first-week' },
          { name: '导师评估', sectionType: assessment, resourceId: 'assessment-mentor' },
          {
            name: '写一份学习总结',
            sectionType: task,
            resourceId: 'task-summary',
            referenceId: 'task-summary',
          },
        ],
      },
    ],
  },
  {
    id: 'customer-talk',
    name: '听懂顾客，说清方案',
    description: customerTalk,
    lecturer: '林晓雯',
    addType: 1,
    avgScore: 87,
    courseHour: 2,
    categoryId: 'cat-store-1-b',
    topicIds: ['topic-store', 'topic-customer'],
    chapters: [
      {
        name: '',
        lessons: [
          audio('一次成功的接待'),
          link('门店服务标准', 'service-standard'),
          { ...link('话术对照表', 'phrase-table'), fileType: 'xlsx' },
          { name: '三分钟微课：倾听', sectionType: kj, resourceId: 'ware-listening' },
          {
            name: '嘉宾分享',
            sectionType: onlineVideo,
            file: 'escape.mp4',
            url: '{origin}/app/files/file-customer-talk-1-5/talk.mp4',
            body: [
              {
                def: 0,
                name: '高清',
                path: '{origin}/app/files/file-customer-talk-1-5/talk.mp4',
                size: 156_034,
              },
              { def: 1, name: '流畅', path: '{origin}/app/files/file-low-definition/talk.mp4', size: 0 },
            ],
          },
          { name: '沟通的艺术（电子书）', sectionType: epub, file: 'safety-guide.pdf' },
        ],
      },
    ],
  },
  {
    id: 'check-handbook',
    name: '现场安全检查三百条',
    description: '<p>供安全员查阅的完整手册。</p>',
    categoryId: 'cat-fire-check',
    topicIds: ['topic-fire'],
    courseHour: 6,
    chapters: [{ name: '', lessons: [document('检查手册（300 页）', 'handbook.pdf')] }],
  },
  {
    id: 'daily-lessons',
    name: '门店每日一课',
    description: '<p>一年的晨会素材，每课二十秒。</p>',
    addType: 2,
    avgScore: 95,
    categoryId: 'cat-store-1-a',
    topicIds: ['topic-store'],
    visits: 1860,
    chapters: Array.from({ length: 12 }, (_, month) => ({
      name: `${month + 1} 月`,
      isOrdered: month % 2 === 0,
      lessons: Array.from({ length: 25 }, (_, day) => video(`${month + 1} 月第 ${day + 1} 课`)),
    })),
  },
  {
    id: 'moved-files',
    name: '仓库叉车操作',
    description: '<p>部分课件正在重新上传。</p>',
    categoryId: 'cat-fire-check',
    chapters: [
      {
        name: '',
        lessons: [
          { name: '叉车日常检查', sectionType: mp4, resourceId: 'file-lost-video' },
          { name: '叉车操作规程', sectionType: pdf, resourceId: 'file-lost-guide' },
          { name: '仓库平面图', sectionType: image, resourceId: 'file-lost-map' },
          // Uploaded as they lay on a desk.
          video('Forklift_Annual_Safety_Training_2026_Part1_Turning'),
          video('Forklift_Annual_Safety_Training_2026_Part2_Reversing'),
        ],
      },
    ],
  },
  {
    id: 'old-system',
    name: '旧版客户系统操作',
    isWithdrawn: true,
    categoryId: 'cat-office',
    chapters: [{ name: '', lessons: [video('登录旧系统')] }],
  },
  {
    id: 'finance-system',
    name: '财务系统报销实操',
    publishClient: 1,
    categoryId: 'cat-office',
    topicIds: ['topic-office'],
    chapters: [{ name: '', lessons: [video('填写报销单')] }],
  },
  {
    id: 'partner-lecture',
    name: '合作院校公开课：服务心理学',
    source: 10,
    categoryId: 'cat-hotline',
    companyId: 'company-lumera',
    chapters: [{ name: '', lessons: [link('服务心理学', 'partner-lecture')] }],
  },
]

/** Short courses that fill the list: name, category, topic. */
const shortCourses: [name: string, categoryId: string, topicId: string][] = [
  ['心肺复苏操作要点', 'cat-aid', 'topic-first-aid'],
  ['AED 的位置与使用', 'cat-aid', 'topic-first-aid'],
  ['烫伤与割伤的处理', 'cat-aid', 'topic-first-aid'],
  ['充电区安全', 'cat-fire-check', 'topic-fire'],
  ['橱窗陈列的三个层次', 'cat-store-2', 'topic-store'],
  ['收银差错怎么办', 'cat-store-3', 'topic-store'],
  ['月末盘点流程', 'cat-store-4', 'topic-store'],
  ['会员日准备清单', 'cat-store-5', 'topic-store'],
  ['促销价签规范', 'cat-store-6', 'topic-store'],
  ['退换货政策解读', 'cat-store-7', 'topic-complaint'],
  ['接听第一通电话', 'cat-hotline', 'topic-customer'],
  ['安抚情绪激动的顾客', 'cat-hotline', 'topic-complaint'],
  ['投诉升级的判断', 'cat-hotline', 'topic-complaint'],
  ['如何写好一封邮件', 'cat-office', 'topic-office'],
  ['表格里的常用公式', 'cat-office', 'topic-office'],
  ['高效会议八条', 'cat-office', 'topic-lead'],
  ['第一次带团队', 'cat-growth', 'topic-lead'],
  ['一对一沟通', 'cat-growth', 'topic-lead'],
]

/** Pages that the platform has made from documents. */
const viewers: Partial<Record<string, string>> = { 退换货政策解读: '{origin}/app/pages/claims-table' }

/** A lesson a week for twenty years, the last one first: a list that takes a while to scroll. */
const weeklyCourses = Array.from({ length: 1000 }, (_, index): Story => {
  // The first is one week old, the last a thousand. build keeps this date, because a story's own
  // value wins over its default.
  const shelveTime = Date.now() - (index + 1) * 7 * day
  const year = dayOf(shelveTime).slice(0, 4)
  // Weeks count from the first of January, whatever day that is: seven days are week 1, and the
  // eighth begins week 2. The last day of a 365-day year is 364 days on and so falls in week 53.
  const week = Math.floor((shelveTime - timeOf(`${year}-01-01 00:00`)) / (7 * day)) + 1
  // Goes round the eighteen short courses, so the nineteenth entry has the first lesson again. The
  // category is passed over, as the whole archive stands in cat-archive.
  const [lesson, , topicId] = shortCourses[index % shortCourses.length]!
  const name = `${year} 年第 ${week} 周：${lesson}`
  return {
    id: `weekly-${index + 1}`,
    name,
    shelveTime,
    categoryId: 'cat-archive',
    topicIds: [topicId],
    avgScore: 60 + ((index * 11) % 40),
    courseHour: 1,
    credit: index % 3,
    chapters: [{ name: '', lessons: [document(name)] }],
  }
})

/**
 * The courses of the demo company, with their files on its file server. The archive shows only to learners who open
 * its category.
 */
export function createCourses({ company, files }: Demo): { courses: DemoCourse[]; archive: DemoCourse[] } {
  const folder = join(import.meta.dirname, '../../files')
  // Takes the files that lie directly in the folder and skips folders inside it. Each is read
  // once, however many uploads name it.
  const media = new Map(
    readdirSync(folder, { withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map(({ name }) => [name, readFileSync(join(folder, name))]),
  )

  /** Several sections may show the same film; each has a file of its own, as after an upload. */
  function upload(id: string, fileName: string, name: string): string {
    const ending = fileName.slice(fileName.lastIndexOf('.'))
    // Both `!` are promises: the file has to lie in the folder and its ending has to be in
    // contentTypes, or the record holds undefined. That const stands at the end of the module,
    // which works because this runs only when createCourses is called.
    const file = { id, name: name + ending, type: contentTypes[ending]!, bytes: media.get(fileName)! }
    // Looked up by the name without its ending. One short course matches, so its document gets a
    // viewer page; its recording has a longer name and gets none, as do the weekly lessons with
    // year and week before the title.
    return files.add({ ...file, viewer: viewers[name] }).id
  }
  // The stories spell some of these ids out: the guide and the map as attachments, the map also as
  // a picture in a description, and the low film as the second quality of a talk. Renaming one
  // here breaks those references.
  upload('file-guide', 'safety-guide.pdf', '消防安全手册')
  upload('file-map', 'escape-map.jpg', '三楼疏散路线')
  upload('file-low-definition', 'extinguisher-low.mp4', '流畅')
  upload('file-sound-only', 'extinguisher.mp3', '音频')

  // Every third one, starting with the first, has a document and a recording, the others one film.
  // Scores run 70, 77, 84, 91, 98 and then 75, so they stay below 100.
  const short = shortCourses.map(([name, categoryId, topicId], index): Story => ({
    id: `short-${index + 1}`,
    name,
    categoryId,
    topicIds: [topicId],
    avgScore: 70 + ((index * 7) % 30),
    courseHour: 1,
    chapters: [{ name: '', lessons: index % 3 ? [video(name)] : [document(name), audio(`${name}（音频）`)] }],
  }))
  // What stands before `...story` is a default that the story may replace, as the daily lessons do
  // with 1860 visits; courseChapters comes after it and is built for each course. The index runs
  // on from the nine stories into the short courses, so the first of those has index 9: 519 visits
  // and a shelving date 27 days before that of the first story.
  const build = ({ chapters, ...story }: Story, index: number): DemoCourse => ({
    addType: 1,
    learnSequence: 0,
    visits: 40 + ((index * 131) % 700),
    companyId: company.organization.id,
    topicIds: [],
    coverPath: `app/covers/${story.id}.svg`,
    releaseOrg: { name: company.organization.name },
    shelveTime: Date.now() - (index + 1) * 3 * day,
    ...story,
    courseChapters: chapters.map(({ name, isOrdered, lessons }, chapterIndex) => ({
      id: `${story.id}-${chapterIndex + 1}`,
      name,
      learnSequence: isOrdered ? 1 : 0,
      courseChapterSections: lessons.map(({ file, ...lesson }, lessonIndex) => {
        // Counts from 1. The fifth lesson of customer-talk is customer-talk-1-5 and its file is
        // file-customer-talk-1-5, the id that the lesson's own url contains. Put another lesson
        // before it and that url no longer fits.
        const id = `${story.id}-${chapterIndex + 1}-${lessonIndex + 1}`
        const resourceId = file ? upload(`file-${id}`, file, lesson.name) : `resource-${id}`
        // The lesson comes last so that its own values win: the exam keeps exam-first-week instead
        // of the `resource-` id, and the optional picture keeps its required of 0.
        return { id, courseId: story.id, resourceId, required: 1, ...lesson }
      }),
    })),
  })
  /** Photographs, as firms upload them. */
  const archive = weeklyCourses.map((story, index) => {
    // upload gives back only the id, so the record is fetched again for pathOf. The path then
    // replaces the SVG path that build has set.
    const cover = files.find(upload(`cover-${story.id}`, 'weekly-cover.jpg', '封面'))!
    return { ...build(story, index), coverPath: pathOf(cover) }
  })
  return { courses: [...stories, ...short].map(build), archive }
}

/**
 * A new kind of media file needs its ending here, dot included, before upload can give it a type.
 */
const contentTypes: Record<string, string> = {
  '.mp4': 'video/mp4',
  '.mp3': 'audio/mpeg',
  '.pdf': 'application/pdf',
  '.jpg': 'image/jpeg',
}
