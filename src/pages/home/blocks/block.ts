import type { BlockCode, HomeBlock } from '@/store/home/home'

/** The record of one kind of module, with its items: `BlockOf<'news'>`. */
export type BlockOf<Code extends BlockCode> = Extract<HomeBlock, { moduleCode: Code }>

/** What holds a block's place until its first items are there, as high as the block itself. */
export type Outline = 'banner' | 'strip' | 'squares' | 'five' | 'rows' | 'cards'
