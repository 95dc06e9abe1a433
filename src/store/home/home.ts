import { defineStore } from 'pinia'
import type { FooterEntry, HomeEntry, HomeModule, ModuleItems, RankedCourse } from '@/api/home'
import { currentRoute } from '@/commons/navigation/history'
import { openPath } from '@/commons/navigation/screens'
import { startPlugin } from '@/commons/plugin'
import { firmId } from '@/commons/root'
import type { Skin } from '@/commons/look/skin'
import { deliverWaiting } from '@/dao/studyDelivery'
import { useLoginStore } from '../account/login'
import { useExamStore } from '../exam/exam'
import type { LookedUpRule } from './firmRules'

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
  /** The soft keyboard is up: screens hide their footers. */
  inputFlag: boolean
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

/** What the phone has heard: a text ("asr") or the wake phrase ("wp"). */
export type VoiceMessage = {
  type: 'asr' | 'wp'
  data?: { /** "0": the text is final. */ code?: string; content?: string }
}

export const useHomeStore = defineStore('home', {
  persist: true,
  state: (): ShownHome & HomeSession => ({
    ...emptyHome(),
    homeOrganizationIdDatas: [],
    homebusinesslist: [],
    homeSkinPeeler: null,
    pushCacheMsg: '',
    inputFlag: false,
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
    INPUT_FLAG(isKeyboardUp: boolean): void {
      this.inputFlag = isKeyboardUp
    },
    /** After an empty menu, `openHome` brings everything anew, in the language in use. */
    HOME_SET_BOTTOM_NAV(entries: FooterEntry[]): void {
      this.homeBottomNavConfig = entries
      if (!entries.length) this.homeLoadedAt = 0
    },
    /** Sends what waits on the phone: study time, and the answers of exams. */
    async uploadOfflineInfo(): Promise<void> {
      if (!useLoginStore().isLogin) return
      useExamStore().sendLeftPapers().catch(console.warn)
      try {
        await deliverWaiting()
      } catch (failure) {
        console.warn('The study time waits for the next delivery.', String(failure))
      }
    },

    /** Starts or stops listening, for a wake phrase or for a search text. */
    voiceAsBusiness(command: {
      params: 'startWakeup' | 'stopWakeup' | 'startAsr' | 'stopAsr'
      resolve?: (heard: VoiceMessage) => void
    }): void {
      startPlugin('voiceAs', {
        params: [command.params],
        done: (answer?: string) => {
          // Phones confirm a command, too.
          if (!answer) return
          const heard = JSON.parse(answer) as VoiceMessage
          if (heard.type === 'asr') command.resolve?.(heard)
          else if (heard.data?.content) void this.isjudge()
        },
      })
    },
    /** The wake phrase was heard: to the search that listens. */
    async isjudge(): Promise<void> {
      await openPath('/fullSearch/all?id=2&isAwaken=1', { replace: currentRoute().name === 'fullSearch' })
    },

    /** The firm's rules that the other screens find already read. */
    async getSettingConfig(): Promise<void> {
      await (await firmRules()).readRules(['shareConfig', 'rewardConfig', 'faceDetectConfig'])
    },
    /** For rules that have to be fresh when a player or a viewer starts. */
    async promptlyConfig(rules: LookedUpRule[]): Promise<void> {
      await (await firmRules()).readRules(rules, { anew: true })
    },
    async getSkinPeeler({ homeConfigId }: { homeConfigId: string }): Promise<void> {
      try {
        const isShown = (): boolean => this.homeConfig === homeConfigId
        const skin = await (await firmRules()).applySkin(firmId(), homeConfigId, isShown)
        if (skin) this.homeSkinPeeler = skin
      } catch (failure) {
        console.warn('The skin in force stays.', String(failure))
      }
    },
  },
})

// Nothing of the first screen waits for the firm's rules.
const firmRules = () => import('./firmRules')
