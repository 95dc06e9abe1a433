import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import { treeBelow, type Category, type CategoryTree } from './categories'

const root = 'api/v1/course-study/knowledge'

const paths = {
  knowledgeFrontList: `${root}/front-list`,
  knowledgeFront: (id: string) => `${root}/front/${inPath(id)}`,
  knowledgeAdd: root,
  knowledgeCategory: `${root}-category/chooser`,
  knowledgefirst: `${root}-category/front/first`,
  knowledgechildren: `${root}-category/front/children`,
  knowledgeDownloadUrl: (id: string) => `${root}/down/${inPath(id)}`,
  knowledgeScoreUrl: (id: string) => `${root}/score/${inPath(id)}`,
  judegKnowledgeDownload: `${root}/is-member-downloaded`,
  collectCount: (id: string) => `${root}/collectCount/${inPath(id)}`,
  grade: 'api/v1/profile/grade',
}

/** The kinds of files behind knowledge items. The demo backend reads this table, too. */
export const knowledgeTypes = {
  mp4: 0,
  mp3: 1,
  doc: 2,
  pdf: 3,
  excel: 4,
  ppt: 5,
  epub: 6,
  txt: 7,
  other: 8,
  /** A web page or a package of lessons. */
  zip: 9,
} as const

export type KnowledgeType = (typeof knowledgeTypes)[keyof typeof knowledgeTypes]

export type KnowledgeRow = {
  id: string
  name: string
  type: KnowledgeType
  uploadMember?: { fullName?: string }
  /** Points that a download costs; missing or 0: none. */
  integral?: number
  downloadMemberCount?: number
  browseCount?: number
  /** Of ten points; missing or 0: nobody has scored it. */
  avgScore?: number
}

export type Knowledge = KnowledgeRow & {
  description?: string
  /** Ending of the uploaded file, where the platform tells it. */
  fileType?: string
  /** The file itself. */
  resourceId: string
  cover?: string
  /** 1: reviewed, and there for everybody. */
  auditStatus?: number
  /** 1: it may be read here only. */
  allowDown?: number
  /* What goes along where the item is collected */
  uploadMemberId?: string
  collectionMemberCount?: number
  /** It comes from one of the firm's libraries. */
  isOfLibrary?: boolean
}

export type KnowledgeFilter = {
  page: number
  pageSize: number
  /** What the last page gave for the next; empty for the first. */
  index: string
  categoryId: string
  type: KnowledgeType | ''
  /** "0" newest, "1" hottest, "2" best rated. */
  orderType: '0' | '1' | '2'
}

export async function getKnowledgeList(filter: KnowledgeFilter): Promise<Page<KnowledgeRow>> {
  const answer = await request.get<{ items?: KnowledgeRow[]; index?: string; hasNext?: boolean }>(
    paths.knowledgeFrontList,
    filter,
  )
  const { items, index, hasNext } = answer ?? {}
  // Pages may be shorter than asked for: only `hasNext` tells where the list ends.
  return {
    items: items ?? [],
    index: index ?? undefined,
    delivered: filter.pageSize,
    recordCount: hasNext ? undefined : 0,
  }
}

export function getKnowledgeInfo(id: string): Promise<Knowledge> {
  return request.record(paths.knowledgeFront(id))
}

/* Categories */

export function getKnowledgeFirstList(): Promise<Category[]> {
  return request.list(paths.knowledgefirst)
}

/** All categories below one of the first level, each with those below it. */
export async function getKnowledgeChildren(parentId: string): Promise<CategoryTree[]> {
  return treeBelow(parentId, await request.list<Category>(paths.knowledgechildren, { parentId }))
}

/** Those of every level in which a company of the firm can publish, in one list. */
export async function getKnowledgeCatalogue(query: {
  companyId: string
  rootOrganizationId: string
}): Promise<Category[]> {
  const categories = await request.list<Category & { path: string }>(paths.knowledgeCategory, query)
  // Each level of its path ends with a comma. Those on top may name the firm as what lies above them.
  const isOnTop = (path: string): boolean => path.split(',').length === 2
  return categories.map(({ path, ...category }) =>
    isOnTop(path) ? { ...category, parentId: undefined } : category,
  )
}

/* What learners do with an item */

/** The learner has downloaded the item before: it costs nothing any more. */
export async function getJudgeDownload(knowledgeId: string): Promise<boolean> {
  const answer = await request.get<{ success?: boolean }>(paths.judegKnowledgeDownload, {
    knowledgeId,
  })
  return !!answer?.success
}

/** How many points the learner has. */
export async function getKnowledgeGrade(): Promise<number> {
  return (await request.get<{ totalScore?: number }>(paths.grade))?.totalScore ?? 0
}

/** Books a download: the first one takes the learner's points, the others only count. */
export async function setKnowledgeDownCount(id: string): Promise<void> {
  await request.get(paths.knowledgeDownloadUrl(id), {}, { isReading: false })
}

/** Up to ten points; gives the new average, of ten points, too. */
export async function setKnowledgeScore({ id, score }: { id: string; score: number }): Promise<number> {
  return (
    await promised(request.put<{ avg: number }>(paths.knowledgeScoreUrl(id), { score }, { json: true }))
  ).avg
}

/** Counts the item as collected (0), or as collected no more (1). */
export async function collectKnowledge(id: string, updateType: 0 | 1): Promise<void> {
  await request.put(paths.collectCount(id), { id, updateType })
}

/* Publishing */

export type PublishedKnowledge = {
  name: string
  categoryId: string
  /** 0: from the app. */
  source: 0
  /** The uploaded file. */
  resourceId: string
  fileName: string
  type: KnowledgeType
  description: string
  /** Points that a download costs, as typed: empty for none. */
  integral: string
  /** 0 everybody, 1 the publisher's own department. */
  shareScope: 0 | 1
  /** Tags, joined by commas. */
  topicIds: string
}

export async function postNewKnowledge(knowledge: PublishedKnowledge): Promise<void> {
  await request.post(paths.knowledgeAdd, knowledge)
}
