import { defineStore } from 'pinia'
import { fetchSettings, type SettingsRecord } from '@/api/settings'
import { currentRoute, openPath } from '@/commons/navigation'
import { startPlugin } from '@/commons/plugin'
import { root } from '@/commons/root'
import type { Skin } from '@/commons/skin'
import { uploadOfflineStudy } from '@/dao/offlineUpload'
import { useLoginStore } from '../sys/login'
import { useSysStore } from '../sys/sys'

type HomeState = {
  /** The push notification that was opened last. */
  pushCacheMsg: object | ''
  /** The soft keyboard is up: screens hide their footers. */
  inputFlag: boolean
  /** Entries of the home footer menu; an empty list is fetched again. */
  homeBottomNavConfig: object[]
  /** The colours in force; null before the first home page has told its own. */
  homeSkinPeeler: Skin | null
}

type OfOrganization = { id: string }
type FirmRule = 'preventConfig' | 'chooseVideo' | 'courseCompleteRule' | 'faceDetectConfig'

/** What the phone has heard: a text ("asr") or the wake phrase ("wp"). */
export type VoiceMessage = {
  type: 'asr' | 'wp'
  data?: { /** "0": the text is final. */ code?: string; content?: string }
}

export const useHomeStore = defineStore('home', {
  persist: true,
  state: (): HomeState => ({
    pushCacheMsg: '',
    inputFlag: false,
    homeBottomNavConfig: [],
    homeSkinPeeler: null,
  }),
  actions: {
    HOME_EMPTY_ALL_DATAS(): void {
      this.homeBottomNavConfig = []
    },
    PUSH_CACAHE_MSG(notification: object): void {
      this.pushCacheMsg = notification
    },
    INPUT_FLAG(isKeyboardUp: boolean): void {
      this.inputFlag = isKeyboardUp
    },
    HOME_SET_BOTTOM_NAV(entries: object[]): void {
      this.homeBottomNavConfig = entries
    },
    /** Sends the study time that the phone recorded without a network. */
    async uploadOfflineInfo(): Promise<void> {
      const user = root.global.currentUser
      if (!user || !useLoginStore().isLogin) return
      try {
        await uploadOfflineStudy(user)
      } catch (failure) {
        console.warn('The offline study time waits for the next upload.', String(failure))
      }
    },

    /** Starts or stops listening, for a wake phrase or for a search text. */
    voiceAsBusiness(command: {
      params: 'startWakeup' | 'stopWakeup' | 'startAsr' | 'stopAsr'
      resolve?: (heard: VoiceMessage) => void
    }): void {
      startPlugin('voiceAs', {
        params: [command.params],
        done: (answer: string) => {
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

    // The firm's rules. Players and viewers refresh those that they need through `promptlyConfig`.
    async getSettingConfig({ id }: OfOrganization): Promise<void> {
      const { readShellRules } = await firmRules()
      readShellRules(id)
      await this.refreshRules(['courseCompleteRule', 'faceDetectConfig', 'chooseVideo', 'preventConfig'], id)
    },
    async promptlyConfig(rules: FirmRule[]): Promise<void> {
      await this.refreshRules(rules, root.global.currentUser?.rootOrganization.id ?? '')
    },
    async refreshRules(rules: FirmRule[], id: string): Promise<void> {
      await Promise.all(
        rules.map((rule) => this[rule]({ id }).catch((failure) => console.warn(String(failure)))),
      )
    },
    async preventConfig({ id }: OfOrganization): Promise<void> {
      await (await firmRules()).readPreventRule(id)
    },
    async chooseVideo({ id }: OfOrganization): Promise<void> {
      await (await firmRules()).readVideoRule(id)
    },
    async courseCompleteRule({ id }: OfOrganization): Promise<void> {
      await (await firmRules()).readAntiIdleRule(id)
    },
    async faceDetectConfig({ id }: OfOrganization): Promise<void> {
      await (await firmRules()).readFaceRule(id)
    },
    async getSkinPeeler({ homeConfigId }: { homeConfigId: string }): Promise<void> {
      const { currentUser, organization } = root.global
      const companyId = currentUser?.rootOrganization.id ?? organization?.id ?? ''
      try {
        const skin = await (await firmRules()).applySkin(companyId, homeConfigId)
        if (skin) this.homeSkinPeeler = skin
      } catch (failure) {
        console.warn('The skin in force stays.', String(failure))
      }
    },

    getSettingApi(): Promise<SettingsRecord> {
      return fetchSettings()
    },
    /** Who is signed in, for the modules that ask them. */
    async getHomeFirst(): Promise<SettingsRecord> {
      const record = await this.getSettingApi()
      if (record.currentUser) {
        useSysStore().SYSTEM_SET_SETTING_DATA(record)
        useLoginStore().SET_CURRENT_USER(record.currentUser)
      }
      return record
    },
  },
})

// Nothing of the first screen waits for the firm's rules.
const firmRules = () => import('./firmRules')
