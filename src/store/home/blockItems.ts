import {
  fetchAdverts,
  fetchHomeContent,
  fetchLecturers,
  fetchRank,
  fetchRanking,
  fetchRecommended,
  fetchTopicFollows,
  type DataType,
  type HomeModule,
  type LayoutItem,
  type NavigationEntry,
  type PickedItem,
  type Ranking,
  type RankedCourse,
  type RankItem,
  type RankKind,
  type SpecialColumnItem,
} from '@/api/home'
import { fetchHomeNews } from '@/api/news'
import { type Summary, type SummaryKind } from '@/api/summaries'
import { platformJson } from '@/commons/platformJson'
import { root } from '@/commons/root'
import { useLoginStore } from '../account/login'
import { findSummaries } from './findSummaries'
import type { BlockCode, BlockItems } from './home'

/** How each kind of module comes by its items. `organizationId` is the organisation whose home is shown. */
const itemsOf: {
  [Code in BlockCode]: (
    module: HomeModule,
    organizationId: string,
  ) => BlockItems[Code] | Promise<BlockItems[Code]>
} = {
  'big-banner': async ({ id }) => (await fetchAdverts(id)).slice(0, 8),
  'small-banner': async ({ id }) => (await fetchAdverts(id)).slice(0, 8),
  'quick-nav': ({ regionCode, urlConfigCode }) => [
    ...entriesOf(regionCode).filter(({ code }) => code !== 'mail'),
    ...entriesOf(urlConfigCode).filter(({ hidden }) => !hidden),
  ],
  layout: ({ id, appStyle }) => fetchLayoutItems(id, appStyle === 'layout-2' ? 5 : appStyle ? 4 : 6),
  'library-special-column': ({ id }) => fetchHomeContent<SpecialColumnItem>(id, 10),
  rank: async ({ regionCode, dataSource, dataRange }, organizationId) => {
    const kind = rankKinds[regionCode ?? ''] ?? 'question'
    return fetchRankItems(kind, {
      organizationId: dataSource === 0 ? wholeFirm(organizationId) : organizationId,
      size: { knowledge: 3, topic: 10, question: 5 }[kind],
      type: dataRange ?? 0,
    })
  },
  lecturer: ({ id }) => fetchLecturers(id, 5),
  news: ({ businessHomeId }, organizationId) =>
    fetchHomeNews(businessHomeId ? { homeConfigId: businessHomeId } : { organizationId }, 7),
  newest: (module, organizationId) =>
    fetchRankedCourses({ ...rankingOf(module, organizationId), orderBy: 0, pageSize: 7 }),
  hottest: (module, organizationId) =>
    fetchRankedCourses({ ...rankingOf(module, organizationId), orderBy: 1, pageSize: 4 }),
  'guess-you-like': fetchRecommended,
}

export function isBlockCode(code: string): code is BlockCode {
  return Object.keys(itemsOf).includes(code)
}

export async function fetchBlockItems(module: HomeModule, organizationId: string): Promise<unknown[]> {
  return isBlockCode(module.moduleCode) ? itemsOf[module.moduleCode](module, organizationId) : []
}

/** Without entries, the text is the module's own name. */
function entriesOf(text = ''): NavigationEntry[] {
  try {
    const entries = platformJson<NavigationEntry[] | undefined>(text)
    return Array.isArray(entries) ? entries : []
  } catch {
    return []
  }
}

const rankKinds: Partial<Record<string, RankKind>> = { 'rank-knowledge': 'knowledge', 'rank-topic': 'topic' }

function wholeFirm(organizationId: string): string {
  return root.global.currentUser?.rootOrganization.id ?? organizationId
}

export function rankingOf(
  { companyType, type, dataRange }: HomeModule,
  organizationId: string,
): Omit<Ranking, 'orderBy' | 'pageSize'> {
  return {
    organizationId: companyType === 1 ? wholeFirm(organizationId) : organizationId,
    page: 1,
    type,
    dataRange,
  }
}

/* What the full lists behind "more" ask for, too */

const recordKinds: Partial<Record<DataType, SummaryKind>> = {
  1: 'class',
  2: 'live',
  3: 'exam',
  4: 'survey',
  6: 'outside',
  9: 'course',
  10: 'course',
}

/**
 * What an administrator has picked, with names and counts. An item whose record is gone stays as it is. The home
 * page shows the picked picture, the full list that of the course, exam ... itself.
 */
export async function fetchLayoutItems(
  moduleId: string,
  size: number,
  { isFullList = false } = {},
): Promise<LayoutItem[]> {
  const picked = await fetchHomeContent<PickedItem>(moduleId, size)
  const items = await Promise.all(
    picked.map(async (item) => {
      const record = await findRecordOf(item)
      if (!record) return item
      const coverPath = record.coverIdPath || record.coverPath
      if (isFullList) return { ...item, ...record, coverPath }
      return { ...record, ...item, coverPath: item.imagePath || coverPath }
    }),
  )
  return items.sort((one, other) => (one.appSort ?? 0) - (other.appSort ?? 0))
}

async function findRecordOf({ dataType, dataId }: PickedItem): Promise<Summary | undefined> {
  const kind = recordKinds[dataType]
  if (!kind) return undefined
  const isExamOfGuest = kind === 'exam' && !useLoginStore().isLogin
  return (await findSummaries(isExamOfGuest ? 'examOfGuest' : kind, [dataId])).get(dataId)
}

/** The newest or hottest courses and subjects; subjects on another site are marked as such. */
export async function fetchRankedCourses(ranking: Ranking): Promise<RankedCourse[]> {
  const ranked = await fetchRanking(ranking)
  const subjects = ranked.filter(({ businessType }) => businessType === 2).map(({ id }) => id)
  if (!subjects.length) return ranked
  try {
    const records = await findSummaries('course', subjects)
    return ranked.map((item) => ({ ...item, subjectType: records.get(item.id)?.subjectType }))
  } catch (failure) {
    console.warn('The ranking shows without marks.', String(failure))
    return ranked
  }
}

export async function fetchRankItems(
  kind: RankKind,
  rank: { organizationId: string; size: number; type: number },
): Promise<RankItem[]> {
  const items = await fetchRank(kind, rank)
  if (kind !== 'topic' || !useLoginStore().isLogin) return items
  const follows = await fetchTopicFollows(items.map(({ id }) => id))
  return items.map((item) => ({
    ...item,
    followId: follows.find(({ businessId }) => businessId === item.id)?.id,
  }))
}
