import { inPath } from '@/commons/address/inPath'
import { platformJson } from '@/commons/platformJson'
import { request } from '@/commons/request'
import type { KnowledgeType } from './knowledge'
import type { NewsItem } from './news'
import type { Summary } from './summaries'
import { withTextId } from './withTextId'

const system = 'api/v1/system'

const paths = {
  organizations: `${system}/home-config/organization`,
  businessHomes: `${system}/business-home-config/organization`,
  config: `${system}/home-config/config`,
  modules: `${system}/home-module`,
  footer: `${system}/home-footer`,
  adverts: `${system}/home-advertisement`,
  advert: (id: string) => `${system}/home-advertisement/${inPath(id)}`,
  content: `${system}/home-content`,
  ranking: 'api/v1/course-study/rank-study/cached',
  recommended: 'api/v1/course-study/course-info/front/recommend',
  topicFollows: 'api/v1/ask-bar/attention/is-attention-by-topics',
  lecturers: 'api/v1/training/home-lecturer',
  lightLearning: 'api/v1/security-center/third-platform/get-pellow-access-url',
  feedback: `${system}/feedback`,
}

/** The app asks for what is made for phones. */
const clientType = 2

/* Which home */

/** A home that the learner may switch to. Type 1 is the home of a business unit, with a design of its own. */
export type HomeEntry = { id: string; name: string; shortName?: string; type?: number }

export async function fetchHomeOrganizations(): Promise<HomeEntry[]> {
  return (await request.list<HomeEntry>(paths.organizations)).map(withTextId)
}

export async function fetchBusinessHomes(): Promise<HomeEntry[]> {
  return (await request.list<HomeEntry>(paths.businessHomes, { page: 1, pageSize: 10_000 })).map(withTextId)
}

/** `organizationId` is the organisation whose news the home shows. */
export type HomeConfig = { id: string; organizationId: string }

/** 1 Chinese, 2 any other language. */
export function fetchHomeConfig(home: HomeEntry, language: 1 | 2): Promise<HomeConfig> {
  const which = home.type === 1 ? { configId: home.id } : { orgId: home.id }
  return request.record(paths.config, { ...which, language })
}

export type FooterEntry = {
  id: string
  name: string
  url: string
  /** The entries stand in this order. */
  sort: number
  /** 1: shown. */
  show: number
  /** Icon; the selected entry takes the one with "1" behind its name. */
  img: string
  /** Of a news entry: whose news it opens. With `bool` it is a business unit's home, else an organisation. */
  businessId?: string
  bool?: boolean
}

export async function fetchHomeFooter(homeConfigId: string): Promise<FooterEntry[]> {
  // An answer without a body is no empty menu: the one that stands would be taken away.
  const { content } = await request.record<{ content?: string }>(paths.footer, { homeConfigId, clientType })
  const [menu] = platformJson<{ bottom?: FooterEntry[] }[]>(content || '[]')
  return menu?.bottom ?? []
}

/* Its modules, in their order on the page */

export type HomeModule = {
  id: string
  moduleCode: string
  /** Title of the block. */
  name: string
  /** Quick navigation: JSON text of the built-in entries. Ranks: what they rank. */
  regionCode?: string
  /** Quick navigation: JSON text of the firm's own entries. */
  urlConfigCode?: string
  /** Layouts: "layout-1" four squares, "layout-2" five, "layout-3" four rows. News: "app-news-2", "app-news-3". */
  appStyle?: string
  /** Newest and hottest: "1", "2" or "3". */
  style?: string | number
  /** Newest and hottest: what is ranked, as the platform wants to be asked. */
  type?: string | number
  /** Newest and hottest: 1 ranks over the whole firm. */
  companyType?: number
  /** Ranks, newest and hottest: code of the time range. */
  dataRange?: number
  /** Ranks: 0 ranks over the whole firm. */
  dataSource?: number
  /** News: those of this business unit's home, not of an organisation. */
  businessHomeId?: string
  /** Layouts: "more" opens this outside address. */
  linkState?: number | boolean
  linkAddress?: string
}

/** What each kind of module shows. */
export type ModuleItems = {
  'big-banner': Advert[]
  'small-banner': Advert[]
  'quick-nav': NavigationEntry[]
  layout: LayoutItem[]
  'library-special-column': SpecialColumnItem[]
  rank: RankItem[]
  lecturer: Lecturer[]
  news: NewsItem[]
  newest: RankedCourse[]
  hottest: RankedCourse[]
}

export function fetchHomeModules(homeConfigId: string): Promise<HomeModule[]> {
  return request.list(paths.modules, { homeConfigId, clientType })
}

export type Advert = {
  id: string
  title: string
  appImagePath?: string
  /** 1 course, 2 activity, 3 subject, 4 outside page, 5 article, 7 competition, 8 quiz game, 9 lottery. */
  linkType: number
  linkAddress?: string
  /** Of a linked subject or outside activity. */
  businessId?: string
  url?: string
}

export function fetchAdverts(moduleHomeConfigId: string): Promise<Advert[]> {
  return request.list(paths.adverts, { moduleHomeConfigId, clientType })
}

/** What an advert tells by itself, on a page of its own. */
export type Article = Advert & { createTime?: number; /** HTML. */ content?: string }

export function fetchAdvert(id: string): Promise<Article> {
  return request.record(paths.advert(id))
}

export type NavigationEntry = {
  /** Area that a built-in entry opens. */
  code?: string
  name: string
  /** The entry has a picture of its own, at `imgPath`. */
  img?: boolean
  imgPath?: string
  /** Leads to another home. */
  url?: string
  hidden?: boolean
  rank?: { dataSource?: number; dataRange?: number; rankType?: string[]; displayMode?: string }
}

/** 1 class, 2 live broadcast, 3 exam, 4 survey, 6 outside activity, 9 course, 10 subject. */
export type DataType = 1 | 2 | 3 | 4 | 6 | 9 | 10

/** What an administrator has put into a layout, maybe under a name and with a picture of its own. */
export type PickedItem = {
  dataType: DataType
  dataId: string
  dataName?: string
  imagePath?: string
  /** The items stand in this order. */
  appSort?: number
}

/** A `PickedItem` with what its own area tells about it. */
export type LayoutItem = PickedItem & Partial<Summary>

export type SpecialColumnItem = {
  id: string
  imagePath?: string
  coverPath?: string
  coverIdPath?: string
  dataLink?: string
}

export function fetchHomeContent<Item extends PickedItem | SpecialColumnItem>(
  moduleHomeConfigId: string,
  size: number,
): Promise<Item[]> {
  return request.list(paths.content, { moduleHomeConfigId, size, clientType })
}

/* Rankings */

export type RankedCourse = {
  id: string
  name: string
  coverPath?: string
  visits?: number
  /** 0 course, 2 subject. */
  businessType: number
  /** 3: a subject on another site. */
  subjectType?: number
}

export type Ranking = {
  organizationId: string
  page: number
  pageSize: number
  /** 0 newest, 1 hottest. */
  orderBy: 0 | 1
  type?: string | number
  /** Of the hottest only: code of the time range. */
  dataRange?: number
}

export function fetchRanking({ dataRange = 0, ...ranking }: Ranking): Promise<RankedCourse[]> {
  const params = { ...ranking, dataRange: ranking.orderBy === 1 ? dataRange : undefined }
  return request.list(paths.ranking, params)
}

/** What may interest the learner. */
export function fetchRecommended(): Promise<RankedCourse[]> {
  return request.list(paths.recommended)
}

/** A knowledge item, a topic or a question. */
export type RankItem = {
  id: string
  name?: string
  /** Of a question. */
  title?: string
  /** Knowledge: kind of the file. */
  type?: KnowledgeType
  downloadMemberCount?: number
  browseCount?: number
  /** Topics. */
  attachmentIdPath?: string
  watchedCount?: number
  /** The learner follows the topic under this id. Empty: they don't; missing: nobody knows yet. */
  followId?: string
}

const rankPaths = {
  knowledge: 'api/v1/course-study/knowledge/rank-browse-count',
  topic: `${system}/topic/rank-watch`,
  question: 'api/v1/ask-bar/question/home-hot',
}

export type RankKind = keyof typeof rankPaths

/** `type` is the code of the time range. */
export function fetchRank(
  kind: RankKind,
  rank: { organizationId: string; size: number; type: number },
): Promise<RankItem[]> {
  return request.list(rankPaths[kind], rank)
}

export type TopicFollow = { id: string; businessId: string }

/** Which of the topics the learner follows. */
export async function fetchTopicFollows(topicIds: string[]): Promise<TopicFollow[]> {
  if (!topicIds.length) return []
  return request.list(paths.topicFollows, { hotTopics: topicIds.join() })
}

/* Lecturers */

export type Lecturer = {
  id: string
  lecturerName: string
  lecturer?: {
    headPortraitPath?: string
    organizationName?: string
    levelName?: string
    rootOrgShortName?: string
    rootOrgName?: string
  }
}

export function fetchLecturers(moduleHomeConfigId: string, size = 100): Promise<Lecturer[]> {
  return request.list(paths.lecturers, { moduleHomeConfigId, size })
}

/** Where the light-learning product opens for the learner; missing when the firm hasn't got it. */
export async function pellowApi(): Promise<{ url?: string }> {
  return (await request.get<{ url?: string }>(paths.lightLearning)) ?? {}
}

/* Single services */

/** `attachmentIds` are the paths of up to three uploaded pictures. */
export async function feedBackResult(feedback: { content: string; attachmentIds: string[] }): Promise<void> {
  await request.post(paths.feedback, feedback)
}
