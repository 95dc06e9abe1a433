import type { VNodeProps } from 'vue'
import type { BlockCode } from '@/store/home/home'
import type { BlockOf, Outline } from './block'
import HomeGuessYouLike from './HomeGuessYouLike.vue'
import HomeLayerTemplate from './HomeLayerTemplate.vue'
import HomeNewCAndSRecommend from './HomeNewCAndSRecommend.vue'
import HomeNewHotTemplate from './HomeNewHotTemplate.vue'
import HomeNewLayerTemplate from './HomeNewLayerTemplate.vue'
import HomeNewNavigation from './HomeNewNavigation.vue'
import HomeNewSwiperSmallBanner from './HomeNewSwiperSmallBanner.vue'
import HomeNewTemplate from './HomeNewTemplate.vue'
import HomeSixDatas from './HomeSixDatas.vue'
import HomeSwiperNewBigBanner from './HomeSwiperNewBigBanner.vue'
import HomeTeacherBillBoard from './HomeTeacherBillBoard.vue'

/**
 * What draws each kind of module. A view gets its `block` once there are items; until then, and when they can't be
 * read, `BlockPlace` stands there. Without an outline a block takes no place before its items come: for blocks that
 * often have none.
 */
export type BlockKind<Code extends BlockCode> = {
  view: new () => { $props: { block: BlockOf<Code> } & VNodeProps }
  outline?: (block: BlockOf<Code>) => Outline | undefined
}

export const blockKinds: { [Code in BlockCode]: BlockKind<Code> } = {
  'big-banner': { view: HomeSwiperNewBigBanner, outline: () => 'banner' },
  'small-banner': { view: HomeNewSwiperSmallBanner, outline: () => 'strip' },
  'quick-nav': { view: HomeNewNavigation },
  layout: { view: HomeLayerTemplate, outline: ({ appStyle = '' }) => layoutOutlines[appStyle] },
  newest: { view: HomeNewCAndSRecommend, outline: ({ style = '' }) => newestOutlines[style] },
  hottest: { view: HomeNewLayerTemplate, outline: ({ style = '' }) => hottestOutlines[style] },
  'library-special-column': { view: HomeSixDatas },
  rank: { view: HomeNewHotTemplate },
  lecturer: { view: HomeTeacherBillBoard },
  news: { view: HomeNewTemplate },
  'guess-you-like': { view: HomeGuessYouLike },
}

type Outlines = Partial<Record<string, Outline>>
const layoutOutlines: Outlines = { 'layout-1': 'squares', 'layout-2': 'five', 'layout-3': 'rows' }
const newestOutlines: Outlines = { 1: 'cards', 2: 'rows', 3: 'squares' }
const hottestOutlines: Outlines = { 1: 'squares', 2: 'rows' }
