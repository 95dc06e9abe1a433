import { defineStore } from 'pinia'
import type { FooterEntry, HomeEntry, HomeModule, ModuleItems, RankedCourse } from '@/api/home'
import type { Skin } from '@/commons/look/skin'

/**
 * One home page, which one load after the other fills. All of it belongs to the same organisation. What the last load
 * brought stands until the next one replaces it, piece by piece; another organisation's home begins empty.
 */
type ShownHome = {
  /** Number of the load that may write here. */
  homeLoad: number
  homeState: 'loading' | 'loaded' | 'failed'
  /** Milliseconds; 0 asks for everything anew at the next visit. */
  homeLoadedAt: number
  /** The organisation, or the business unit's home, that is shown. */
  homeSelectCompony: string
  isBusinessHome: boolean
  homeConfig: string
  /** The organisation whose news it shows. */
  homeNewId: string
  homeBottomNavConfig: FooterEntry[]
  /** The modules in their order on the page, each with what it shows. */
  homeSortDatas: HomeBlock[]
}

/**
 * A block shows its items in every state: while it loads and after a failure they are those of the last load.
 * Its `moduleCode` tells their type.
 */
export type HomeBlock = {
  [Code in BlockCode]: HomeModule & {
    moduleCode: Code
    items: BlockItems[Code]
    /** 'kept': the last visit's items will do until the learner comes near them. */
    state: 'loading' | 'loaded' | 'failed' | 'kept'
  }
}[BlockCode]
export type BlockItems = ModuleItems & { 'guess-you-like': RankedCourse[] }
export type BlockCode = keyof BlockItems

/** For the life of the session, whichever home is shown. */
type HomeSession = {
  /** The homes that the learner may switch to. */
  homeOrganizationIdDatas: HomeEntry[]
  homebusinesslist: HomeEntry[]
  /** The colours in force; null before the first home page has told its own. */
  homeSkinPeeler: Skin | null
  /** The push notification that was opened last. */
  pushCacheMsg: object | ''
}

const emptyHome = (): ShownHome => ({
  homeLoad: 0,
  homeState: 'loading',
  homeLoadedAt: 0,
  homeSelectCompony: '',
  isBusinessHome: false,
  homeConfig: '',
  homeNewId: '',
  homeBottomNavConfig: [],
  homeSortDatas: [],
})

export const useHomeStore = defineStore('home', {
  persist: true,
  state: (): ShownHome & HomeSession => ({
    ...emptyHome(),
    homeOrganizationIdDatas: [],
    homebusinesslist: [],
    homeSkinPeeler: null,
    pushCacheMsg: '',
  }),
  getters: {
    /** What stands on the home page: its blocks, or the status view of this name. */
    homeStatusLoad: (state): 'blocks' | 'loadingDetail' | 'loadError' | 'notDatas' => {
      const blocks = state.homeSortDatas
      if (blocks.some(({ items, state }) => items.length || state === 'loading')) return 'blocks'
      if (state.homeState === 'loading') return 'loadingDetail'
      if (state.homeState === 'failed' || blocks.some(({ state }) => state === 'failed')) return 'loadError'
      return 'notDatas'
    },
  },
  actions: {
    /** An empty home for another organisation or another learner. Loads that are under way end unheard. */
    HOME_EMPTY_ALL_DATAS(): void {
      Object.assign(this, emptyHome())
    },
    PUSH_CACAHE_MSG(notification: object): void {
      this.pushCacheMsg = notification
    },
    /** After an empty menu, `openHome` brings everything anew, in the language in use. */
    HOME_SET_BOTTOM_NAV(entries: FooterEntry[]): void {
      this.homeBottomNavConfig = entries
      if (!entries.length) this.homeLoadedAt = 0
    },
  },
})
