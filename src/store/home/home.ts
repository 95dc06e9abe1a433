import { defineStore } from 'pinia'
import { fetchSettings, type SettingsRecord } from '@/api/settings'
import { root } from '@/commons/root'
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
    async uploadOfflineInfo(): Promise<void> {
      const user = root.global.currentUser
      if (!user || !useLoginStore().isLogin) return
      try {
        await uploadOfflineStudy(user)
      } catch (failure) {
        console.warn('The offline study time waits for the next upload.', String(failure))
      }
    },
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
