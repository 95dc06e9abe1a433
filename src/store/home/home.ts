import { defineStore } from 'pinia'
import { fetchSettings, type SettingsRecord } from '@/api/settings'
import { useLoginStore } from '../sys/login'
import { useSysStore } from '../sys/sys'

type HomeState = {
  /** The push notification that was opened last. */
  pushCacheMsg: object | ''
  /** The soft keyboard is up: screens hide their footers. */
  inputFlag: boolean
  /** Entries of the home footer menu; an empty list is fetched again. */
  homeBottomNavConfig: object[]
}

export const useHomeStore = defineStore('home', {
  persist: true,
  state: (): HomeState => ({ pushCacheMsg: '', inputFlag: false, homeBottomNavConfig: [] }),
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
    async uploadOfflineInfo(): Promise<void> {},
    async voiceAsBusiness(_command: { params: 'startWakeup' | 'stopWakeup' }): Promise<void> {},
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
