import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'

/** What each kind of widget tells. */
export type Figures = {
  /* Figures and lists */
  HotTopics: { name: string }[]
  LearningCount: Total
  CourseGross: Total
  Share: Record<'download' | 'collection' | 'shareShare', Total>
  OrgResourceRank: RankRow[]
  FansCourse: RankRow[]
  FansActivity: RankRow[]
  OrgLoginRank: RankRow[]
  PersonLoginRank: RankRow[]
  Course: Partial<Record<'studyMember' | 'personTimes', number>>
  Class: Partial<Record<'graduatePersonTimes' | 'trainPersonTimes', number>>
  /** `averageTime` in seconds. */
  Gensee: Partial<Record<'genseeNum' | 'genseePersonTimes' | 'averageTime', number>>
  /** `examPassRate` such as "85%". */
  Exam: { examMember?: number; examPassRate?: string }
  CourseLearning: CourseLearning

  /* Charts */
  MonthlyLearning: TimedTotal[]
  /** Percent, by the length of courses. */
  TimeFrameRate: NamedFigure[]
  CoursewareForms: NamedFigure[]
  CourseSatisfaction: NamedFigure[]
  CourseTime: NamedFigure[]
  /** Percent, by day. */
  CourseComplete: NamedFigure[]
  CourseQuality: CourseQuality[]
  CourseJoin: Series<'studyMember' | 'personTimes'>
  MonthlyClass: Series<'graduatePersonTimes' | 'trainPersonTimes'>
  /** The rates are texts such as "85%". */
  MonthlyExam: Series<'examMember' | 'examPassRate', number | string>
  /** How many, and how long in seconds; only what an administrator has chosen. */
  Genseeing: Partial<Series<'genseeNum' | 'genseeTime'>>

  /* Sign-ins */
  PlatformLoginRates: { activeRate: string }
  LoginWay: Partial<
    Record<
      | 'accountVisitors'
      | 'mobileVisitors'
      | 'emailVisitors'
      | 'qrcodeVisitors'
      | 'faceVisitors'
      | 'otherVisitors',
      number
    >
  >
  LoginFrequency: Dated<ByFrequency>
  LoginNumber: Partial<ByFrequency>
  LoginTerminals: Partial<ByTerminal & Record<'appIosVisitors' | 'appAndroidVisitors', number>>
  MonthlySumLogin: Dated<ByTerminal & Record<'totalMemberNum' | 'totalVisitors', number>>
  LoginTime: ByTerminal & {
    /** By hour of the day. */
    loginTimeBucket: (ByTerminal & { date: string })[]
  }
  LoginCase: Partial<Record<'monthMemberNum' | 'monthVisitors' | 'dayMemberNum', number>> & {
    region: Region[]
  }
}
export type WidgetKind = keyof Figures

export type Total = { total: number }
export type RankRow = { name: string; total: number }
export type NamedFigure = { name: string; value: number }
export type TimedTotal<Value = number> = { time: string; total: Value }
export type Region = { province: string; city: string; totalVisitors: number }
type Series<Key extends string, Value = number> = Record<Key, TimedTotal<Value>[]>
/** Days of a month, or months, each with its figures. */
type Dated<Row> = { type: 'day' | 'month'; data: (Row & { date: string })[] }
type ByTerminal = Record<'pcVisitors' | 'appVisitors' | 'h5Visitors', number>
/** Members who have signed in once, two or three times, up to ten times, more often. */
type ByFrequency = Record<'part1MemberNum' | 'part2MemberNum' | 'part3MemberNum' | 'part4MemberNum', number>

export type CourseQuality = {
  name: string
  studyPersonTimeCount: number
  /** Percent. */
  studyCompleteRate: number | string
  releaseTime: number
}

/** Times in seconds. */
export type CourseLearning = {
  studyMember?: number
  personTimes?: number
  studyTime?: number
  averageStudyTime?: number
  table: { name: string; studyTime: number; averageStudyTime: number; personTimes: number }[]
}

/** What a widget tells of this board. Null: there are no figures yet. */
export function fetchFigures(
  boardId: string,
  { name, moniType }: { name: WidgetKind; moniType: number },
): Promise<Figures[WidgetKind] | null> {
  return sources[name](boardId, moniType)
}

type Source<Answer> = (id: string, moniType: number) => Promise<Answer | null>

const sources: { [Kind in WidgetKind]: Source<Figures[Kind]> } = {
  HotTopics: async (id) => {
    const topics = await ask<Partial<Figures['HotTopics'][number]>[]>('dashHot', id)
    return (topics ?? []).flatMap(({ name }) => (name ? [{ name }] : []))
  },
  LearningCount: asSent('dashTextLearn'),
  CourseGross: asSent('dashTextCoursse'),
  Share: async (id) => {
    const totalOf = async (key: string): Promise<Total> => ({
      total: (await ask<Partial<Total>>(key, id))?.total ?? 0,
    })
    const [download, collection, shareShare] = await Promise.all([
      totalOf('shareDownload'),
      totalOf('shareCollection'),
      totalOf('shareShare'),
    ])
    return { download, collection, shareShare }
  },
  OrgResourceRank: (id) => fetchRanking('dashRank', id),
  FansCourse: (id, type) => fetchRanking('fansCourse', id, type),
  FansActivity: (id) => fetchRanking('fansActivity', id),
  OrgLoginRank: (id, type) => fetchRanking('orgLoginRank', type, id),
  PersonLoginRank: (id) => fetchRanking('preLoginRank', id),
  Course: asSent('course'),
  Class: asSent('train'),
  Gensee: asSent('gensee'),
  Exam: asSent('exam'),
  CourseLearning: async (id) => {
    const figures = await ask<Partial<CourseLearning>>('courseStudyData', id)
    return figures && { ...figures, table: figures.table ?? [] }
  },

  MonthlyLearning: (id, type) => ask('dashLineLearn', id, type),
  TimeFrameRate: (id, type) => fetchNamed('dashLineCourse', id, type),
  CoursewareForms: (id) => fetchNamed('dashCourseSatisfaction', id),
  CourseSatisfaction: async (id) => {
    const records = (await ask<SentFigure[]>('dashColumnLearn', id)) ?? []
    // Their places tell the stars. One that nobody has given comes without its figure.
    return records.map((record) => namedFigures(record)[0] ?? { name: '', value: 0 })
  },
  CourseTime: (id) => fetchNamed('dashCourseTime', id),
  CourseComplete: (id) => fetchNamed('dashColumnCourse', id),
  CourseQuality: asSent('dashMatrix'),
  CourseJoin: (id) => fetchSeries('courseJoinCase', id, 'studyMember', 'personTimes'),
  MonthlyClass: (id) => fetchSeries('trainCase', id, 'graduatePersonTimes', 'trainPersonTimes'),
  MonthlyExam: (id) => fetchSeries('examCase', id, 'examMember', 'examPassRate'),
  Genseeing: async (id, type) => {
    const series = ['genseeNum', 'genseeTime']
    const answer = await askInStep<TimedTotal[] | Figures['Genseeing']>(series, 'genseeCase', id, type)
    if (!Array.isArray(answer)) return answer
    return type === 2 ? { genseeTime: answer } : { genseeNum: answer }
  },

  PlatformLoginRates: asSent('loginRate'),
  LoginWay: (id) => fetchCounts('loginWay', id),
  LoginFrequency: (id) => fetchDated('loginFrequency', id),
  LoginNumber: (id) => fetchCounts('loginNumber', id),
  LoginTerminals: (id) => fetchCounts('loginTerminal', id),
  MonthlySumLogin: (id) => fetchDated('loginTrend', id),
  LoginTime: async (id) => {
    const figures = await ask<Partial<Figures['LoginTime']>>('loginTime', id)
    return (
      figures && {
        pcVisitors: figures.pcVisitors ?? 0,
        appVisitors: figures.appVisitors ?? 0,
        h5Visitors: figures.h5Visitors ?? 0,
        loginTimeBucket: figures.loginTimeBucket ?? [],
      }
    )
  },
  LoginCase: async (id) => {
    const figures = await ask<Partial<Figures['LoginCase']>>('loginCase', id)
    return figures && { ...figures, region: figures.region ?? [] }
  },
}

export function isWidgetKind(name: string): name is WidgetKind {
  return Object.keys(sources).includes(name)
}

/** Where there are several kinds of figures under a key, the path names the one that is wanted. */
function ask<Answer>(key: string, ...parts: (string | number)[]): Promise<Answer | null> {
  return request.get(pathOf(key, ...parts))
}

/** Series over one axis keep their gaps: without them, one would tell the figures of other months. */
function askInStep<Answer>(
  names: readonly string[],
  key: string,
  ...parts: (string | number)[]
): Promise<Answer | null> {
  return request.get(pathOf(key, ...parts), undefined, { telling: names })
}

function pathOf(key: string, ...parts: (string | number)[]): string {
  return ['api/v1/dashboard', key, ...parts.map(inPath)].join('/')
}

function asSent<Answer>(key: string): Source<Answer> {
  return (id) => ask(key, id)
}

/** Counts that are added up. As texts, which they may come as, they would be joined. */
async function fetchCounts<Key extends string>(
  key: string,
  id: string,
): Promise<Partial<Record<Key, number>> | null> {
  const counts = await ask<Partial<Record<Key, number | string>>>(key, id)
  return (
    counts &&
    (Object.fromEntries(Object.entries(counts).map(([name, count]) => [name, Number(count) || 0])) as Partial<
      Record<Key, number>
    >)
  )
}

/** The first twenty. People, organisations and courses name themselves and their figures in different ways. */
async function fetchRanking(key: string, ...parts: (string | number)[]): Promise<RankRow[]> {
  const rows = (await ask<SentRankRow[]>(key, ...parts)) ?? []
  return rows.slice(0, 20).map((row) => ({
    name: row.name || row.memberName || row.orgName || '',
    total: row.total || row.totalVisitors || row.totalMemberNum || 0,
  }))
}
export type SentRankRow = Partial<
  Record<'name' | 'memberName' | 'orgName', string> &
    Record<'total' | 'totalVisitors' | 'totalMemberNum', number>
>

/** Each figure comes as a record of its own: its name is the key, and a percentage may end with its sign. */
async function fetchNamed(key: string, ...parts: (string | number)[]): Promise<NamedFigure[]> {
  const records = (await ask<SentFigure[]>(key, ...parts)) ?? []
  return records.flatMap(namedFigures)
}
export type SentFigure = Record<string, number | string>

function namedFigures(record: SentFigure): NamedFigure[] {
  return Object.entries(record).map(([name, value]) => ({ name, value: parseFloat(String(value)) || 0 }))
}

async function fetchSeries<Key extends string, Value>(
  key: string,
  id: string,
  ...names: Key[]
): Promise<Series<Key, Value> | null> {
  const answer = await askInStep<Partial<Series<Key, Value>>>(names, key, id)
  return answer && (Object.fromEntries(names.map((name) => [name, answer[name] ?? []])) as Series<Key, Value>)
}

async function fetchDated<Row>(key: string, id: string): Promise<Dated<Row> | null> {
  const answer = await ask<Partial<Dated<Row>>>(key, id)
  return answer && { type: answer.type ?? 'month', data: answer.data ?? [] }
}
