import { fetchCanvas, fetchEnglishHomeId, type CanvasBlock, type CanvasSettings } from '@/api/businessHome'
import type { HomeModule } from '@/api/home'
import { readWithSession } from '@/commons/request'
import { root } from '@/commons/root'
import { askOnce } from '@/commons/session/askOnce'
import { linkSession } from '@/commons/session/sessionToken'
import { language } from '@/commons/texts'
import { useHomeStore, type BlockCode } from './home'

/*
 * A business unit designs its home on a canvas. Here its blocks become modules like those of any other home: the same
 * views show them.
 */

/** Own organisation and whole firm, as each block has its own numbers for them. */
const ofOwnRank = 1
const ofOwnRanking = 2

/** What a block of the canvas is called, and what its settings mean to the module. */
type CanvasKind = {
  name: string
  secondCode?: string
  settingsOf?: (settings: CanvasSettings, block: CanvasBlock) => Partial<HomeModule>
}

const rankingOf: CanvasKind['settingsOf'] = ({ style, type = '0', dataRange, dataSource }) => ({
  style,
  type,
  dataRange,
  companyType: dataSource === ofOwnRanking ? 2 : 1,
})

/** Each kind of module that a home can show. Null: canvases have none. */
const kinds: Record<BlockCode, CanvasKind | null> = {
  'quick-nav': { name: 'quickNav', settingsOf: ({ regionCode }) => ({ regionCode }) },
  'big-banner': { name: 'BigBanner' },
  'small-banner': { name: 'smallBanner' },
  'guess-you-like': { name: 'guess' },
  lecturer: { name: 'lecturer' },
  layout: {
    name: 'custom',
    settingsOf: ({ appStyle, linkState, linkAddress }) => ({
      appStyle: appStyle ? `layout-${appStyle}` : undefined,
      linkState: Number(linkState ?? 0),
      linkAddress,
    }),
  },
  rank: {
    name: 'rank',
    settingsOf: ({ dataSource, dataRange }, { secondCode = '' }) => ({
      // "home_app_rank_topic" is called "rank-topic" elsewhere.
      regionCode: secondCode.replace('home_app_', '').replace('_', '-'),
      dataSource: dataSource === ofOwnRank ? 1 : 0,
      dataRange,
    }),
  },
  news: {
    name: 'news',
    settingsOf: ({ appStyle }) => ({ appStyle: appStyle ? `app-news-${appStyle}` : undefined }),
  },
  newest: { name: 'latestHottest', secondCode: 'home_app_rank_newest', settingsOf: rankingOf },
  // Whatever else the block of `newest` ranks.
  hottest: { name: 'latestHottest', settingsOf: rankingOf },
  'library-special-column': null,
}

/** Its version in the learner's language, which is a home of its own; undefined where nobody has designed one. */
export async function versionOf(homeId: string): Promise<string | undefined> {
  if (language.value !== 'en') return homeId
  return askOnce(`English version of ${homeId}`, () => fetchEnglishHomeId(homeId))
}

/** Its modules in their order; none where nobody has designed it in the learner's language. */
export async function fetchBusinessModules(homeId: string): Promise<HomeModule[]> {
  const id = await versionOf(homeId)
  return id ? modulesOf(await fetchCanvas(id), homeId) : []
}

function modulesOf(blocks: CanvasBlock[], homeId: string): HomeModule[] {
  return blocks.flatMap((block, place) => {
    const { name, secondCode, alias = '', extraParam: settings = {} } = block
    const [moduleCode, kind] =
      Object.entries(kinds).find(
        ([, kind]) => kind && kind.name === name && (kind.secondCode ?? secondCode) === secondCode,
      ) ?? []
    if (!moduleCode) return []
    return {
      id: settings.moduleUniqeId ?? `${homeId}-${place}`,
      name: settings.name || alias,
      businessHomeId: homeId,
      moduleCode,
      ...kind?.settingsOf?.(settings, block),
    } as HomeModule
  })
}

/** What a home reads: in a preview, with the session of the learner whose view it shows. */
const readings = [
  'system/home-',
  'system/business-home-config',
  'system/topic/rank-watch',
  'canvas/canvas',
  'course-study/rank-study',
  'course-study/course-info/front',
  'course-study/gensee/front',
  'course-study/knowledge/rank-browse-count',
  'exam/exam/front/find-by-ids',
  'exam/research-activity/front/find-by-ids',
  'training/student/class-info/front',
  'training/external-activity/list',
  'training/home-lecturer',
  'ask-bar/question/home-hot',
  'ask-bar/attention/is-attention',
]

let previewedOrganization = ''

/** An editor looks at the home as one of its learners sees it. Gives the way to end that. */
export function beginPreview(organizationId = ''): () => void {
  previewedOrganization = organizationId
  return readWithSession(linkSession(), readings)
}

/**
 * The organisation whose things the shown home is about. A business unit is none: its home shows things of the
 * learner's own organisation. In a preview without a learner, it is the organisation that the home's link names.
 */
export function shownOrganization(): string {
  const { homeNewId, homeSelectCompony, isBusinessHome } = useHomeStore()
  const ownId = root.global.currentUser?.organization.id ?? previewedOrganization
  return (isBusinessHome ? ownId : homeSelectCompony) || homeNewId
}
