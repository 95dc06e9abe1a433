/*
 * Holds app-wide state that is persisted as a whole: the screens to keep alive, the settings, the
 * chosen organisation and a few values for single screens. Its actions replace or edit one field
 * each, except the last, which leads a learner back to a live broadcast after the sign-in.
 */
import { defineStore } from 'pinia'
import type { Organization, SettingsRecord } from '@/api/settings'
import { openPath } from '@/commons/navigation'
import { writeJson } from '@/commons/storage'
import { openItem } from '../openItem'

type SysState = {
  /** Names of the screens that stay alive between visits. */
  keepAliveList: string[]
  settingData: SettingsRecord | null
  /** The organisation whose home page the learner chose. */
  organizationSelect: Organization | null
  reward: Record<string, unknown>
  discoverParams: Record<string, unknown> | ''
  shareConfig: Record<string, unknown> | null
  isShowCreateGensee: boolean
}

export const useSysStore = defineStore('sys', {
  persist: true,
  state: (): SysState => ({
    keepAliveList: [],
    settingData: null,
    organizationSelect: null,
    reward: {},
    discoverParams: '',
    shareConfig: null,
    isShowCreateGensee: false,
  }),
  actions: {
    ADD_KEEP_ROUTE(screen: string): void {
      // A screen visited repeatedly is listed once.
      if (!this.keepAliveList.includes(screen)) this.keepAliveList.push(screen)
    },
    DEL_KEEP_ROUTE(screen: string): void {
      this.keepAliveList = this.keepAliveList.filter((kept) => kept !== screen)
    },
    CLEAR_KEEP_ROUTE(): void {
      this.keepAliveList = []
    },
    SYSTEM_SET_SETTING_DATA(settings: SettingsRecord): void {
      this.settingData = settings
    },
    SYSTEM_SET_ORGANIZATION_ID_SELECT(organization: Organization | null): void {
      this.organizationSelect = organization
    },

    /** Back to the live broadcast whose share page asked for the sign-in; it is opened once. */
    async goBackPageLogger(visit: { page?: number; params?: { id: string } }): Promise<void> {
      // Only page 0 with params leads to a broadcast; a visit such as { page: 1 } goes home and
      // leaves no mark in session storage.
      if (visit.page !== 0 || !visit.params) return void (await openPath('/home'))
      // The mark is written before the broadcast is opened, so it stands even if opening fails and
      // the learner lands on the home page.
      writeJson('goBackPageLogger', { entered: true }, 'sessionStorage')
      try {
        await openItem({ kind: 'live', id: visit.params.id })
      } catch {
        await openPath('/home')
      }
    },
  },
})
