import type { BoardEntry, SentLayout, SentWidget } from '@/api/board'
import type { WidgetKind } from '@/api/boardFigures'
import type { DemoMember } from '../../company.ts'
import { day, dayOf, dayStart, timeOf } from '../../time.ts'

/** A stretch of time that charts show as one point: a day, or a month. */
export type Span = {
  from: number
  to: number
  /** "2026-12-24", or "2026-12". */
  date: string
}

export type DemoBoard = BoardEntry & {
  /** Its charts have a point for each of the last thirty days, or for each of the last twelve months. */
  type: 'day' | 'month'
  counts: (member: DemoMember) => boolean
  widgets: SentWidget[]
}

const titles: Record<WidgetKind, string> = {
  LearningCount: '累计学习人次',
  Course: '课程学习',
  MonthlyLearning: '学习趋势',
  HotTopics: '热门话题',
  PlatformLoginRates: '平台活跃率',
  LoginCase: '登录概况',
  MonthlySumLogin: '登录趋势',
  LoginTime: '登录时段',
  LoginFrequency: '登录频次趋势',
  LoginNumber: '登录次数分布',
  LoginTerminals: '登录终端',
  LoginWay: '登录方式',
  OrgLoginRank: '部门登录排行',
  PersonLoginRank: '员工登录排行',
  CourseGross: '课程总量',
  CourseLearning: '课程学习概况',
  CourseJoin: '课程参与情况',
  CourseComplete: '课程完成率',
  TimeFrameRate: '各时长课件完成率',
  CoursewareForms: '课件形式',
  CourseTime: '课程时长分布',
  CourseSatisfaction: '课程满意度',
  CourseQuality: '课程质量',
  OrgResourceRank: '部门资源排行',
  FansCourse: '最受欢迎的课程',
  FansActivity: '最受欢迎的活动',
  Share: '离线、收藏与分享',
  Class: '培训班',
  MonthlyClass: '培训班趋势',
  Gensee: '直播',
  Genseeing: '直播趋势',
  Exam: '考试',
  MonthlyExam: '考试趋势',
}

const everything = Object.entries(titles).map(([name, alias]) =>
  widget(name, alias, name === 'PersonLoginRank' ? { name: alias, count: 20 } : undefined),
)

/** As an administrator has set them. */
const ofShops = [
  widget('LearningCount', '累计学习人次', { name: '门店一年学了多少次' }),
  widget('MonthlySumLogin', '登录趋势', {
    name: '一年来的登录',
    statIndex: { 'statIndex-1': 1, 'statIndex-2': 2, 'statIndex-3': '', 'statIndex-4': 4, 'statIndex-5': '' },
  }),
  widget('OrgLoginRank', '部门登录排行', { name: '哪些门店常来', index: 1, count: 10 }),
  widget('FansCourse', '最受欢迎的课程', { name: '门店爱学的课程', studyIndex: 2, count: 3 }),
  widget('MonthlyLearning', '学习趋势', { name: '一年来的学习人数', type: '2' }),
  widget('Genseeing', '直播趋势', { name: '门店直播', genseeIndex: 3 }),
  widget('LoginTerminals', '登录终端', {
    name: '大家用什么登录',
    terminal: { 'terminal-1': 1, 'terminal-2': '', 'terminal-3': 3, 'terminal-4': 4, 'terminal-5': 5 },
  }),
  widget('LoginTime', '登录时段', { name: '什么时候登录', terminal: { 'terminal-1': 1, 'terminal-2': 2 } }),
  widget('LoginWay', '登录方式', { name: '怎样登录', loginType: { 'loginType-1': 1, 'loginType-5': 5 } }),
]

function widget(name: string, alias: string, extraParam?: SentWidget['extraParam']): SentWidget {
  return { newID: `widget-${name}`, name, alias, extraParam: extraParam ?? null }
}

/** One with every kind of widget, one as an administrator has set it, and one that nothing stands on yet. */
export function createBoards(): DemoBoard[] {
  const now = Date.now()
  const firm = { name: 'Orvane学堂' }
  return [
    {
      id: 'board-all',
      name: '学习平台运营总览',
      ownerOrganization: firm,
      releaseTime: now - 2 * day,
      type: 'day',
      counts: () => true,
      widgets: everything,
    },
    {
      id: 'board-stores',
      name: '门店学习数据（华东、华北、华南与西部各门店全年汇总）',
      ownerOrganization: { name: '华东销售部' },
      releaseTime: now - 40 * day,
      type: 'month',
      counts: ({ organization }) => /店|销售/.test(organization?.name ?? ''),
      widgets: ofShops,
    },
    {
      id: 'board-newcomers',
      name: '新员工培养',
      releaseTime: now - 90 * day,
      type: 'month',
      counts: () => false,
      widgets: [],
    },
  ]
}

/** From the oldest to the present one. */
export function spansOf({ type }: DemoBoard): Span[] {
  if (type === 'day')
    return Array.from({ length: 30 }, (_, index) => {
      const from = dayStart(Date.now()) - (29 - index) * day
      return { from, to: from + day, date: dayOf(from) }
    })
  const [year, month] = dayOf(Date.now()).split('-').map(Number) as [number, number]
  const beginOf = (monthsAgo: number): string =>
    new Date(Date.UTC(year, month - 1 - monthsAgo)).toISOString().slice(0, 10)
  return Array.from({ length: 12 }, (_, index) => ({
    from: timeOf(`${beginOf(11 - index)} 00:00`),
    to: timeOf(`${beginOf(10 - index)} 00:00`),
    date: beginOf(11 - index).slice(0, 7),
  }))
}

/** As its page says it. */
export function periodOf(board: DemoBoard): string {
  const [first, last] = [spansOf(board)[0]!, dayOf(Date.now())]
  return board.type === 'day' ? `${first.date} 至 ${last}` : `统计起始：${first.date}-01`
}

/** As it travels. The first widget of a layout is its frame. */
export function layoutOf({ widgets }: DemoBoard): string {
  const frame: SentWidget = { newID: 'widget-frame', name: 'Frame', appSort: 0 }
  const sorted = widgets.map((one, index) => ({ ...one, appSort: index + 1 }))
  // Administrators place them in any order on their wide screen.
  const placed = [
    frame,
    ...sorted.filter((_, index) => index % 2),
    ...sorted.filter((_, index) => index % 2 === 0),
  ]
  const layout: SentLayout = [
    { cubeLayout: { renderList: placed.map((one, index) => ({ [`cube-${index}`]: one })) } },
  ]
  return JSON.stringify(layout)
}
