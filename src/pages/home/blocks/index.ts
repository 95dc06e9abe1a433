import type { BlockCode } from '@/store/home/home'
import type { BlockOf, Outline } from './block'
import HomeNewNavigation from './HomeNewNavigation.vue'
import HomeNewSwiperSmallBanner from './HomeNewSwiperSmallBanner.vue'
import HomeSwiperNewBigBanner from './HomeSwiperNewBigBanner.vue'

/**
 * What draws each kind of module. A view gets its `block` once there are items; until then, and when they can't be
 * read, `BlockPlace` stands there. Without an outline a block takes no place before its items come: for blocks that
 * often have none.
 */
export type BlockKind<Code extends BlockCode> = {
  view: new () => { $props: { block: BlockOf<Code> } }
  outline?: (block: BlockOf<Code>) => Outline | undefined
}

export const blockKinds: { [Code in BlockCode]?: BlockKind<Code> } = {
  'big-banner': { view: HomeSwiperNewBigBanner, outline: () => 'banner' },
  'small-banner': { view: HomeNewSwiperSmallBanner, outline: () => 'strip' },
  'quick-nav': { view: HomeNewNavigation },
}
