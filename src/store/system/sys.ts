import { defineStore } from 'pinia'
import type { Organization } from '@/api/settings'
import { readRule } from '@/commons/firmRule'
import { openPath } from '@/commons/navigation/screens'
import { writeJson } from '@/commons/storage'

type SysState = {
  /** Names of the screens that stay alive while another one is shown. The root screen keeps the list. */
  keepAliveList: string[]
  /** The organisation whose home page the learner chose. */
  organizationSelect: Organization | null
  isShowCreateGensee: boolean
}

export const useSysStore = defineStore('sys', {
  persist: true,
  state: (): SysState => ({
    keepAliveList: [],
    organizationSelect: null,
    isShowCreateGensee: false,
  }),
  actions: {
    CLEAR_KEEP_ROUTE(): void {
      this.keepAliveList = []
    },
    SYSTEM_SET_ORGANIZATION_ID_SELECT(organization: Organization | null): void {
      this.organizationSelect = organization
    },
    GET_SHOW_CREATEGENSEE_RULE(isShown: boolean): void {
      this.isShowCreateGensee = isShown
    },

    /** Whether the learner may create live broadcasts: by a grant of their own, or as one of all lecturers. */
    async getShowCreateGenseeRule(isLecturer: boolean): Promise<void> {
      const { hasLiveGrant } = await import('@/api/liveGrants')
      const [rule, hasGrant] = await Promise.all([readRule('LIVE_BROADCASE'), hasLiveGrant()])
      const { open, allLecturer } = rule.value
      this.GET_SHOW_CREATEGENSEE_RULE(!!open && (hasGrant || (!!allLecturer && isLecturer)))
    },

    /** Back to the live broadcast whose share page asked for the sign-in; it is opened once. */
    async goBackPageLogger(visit: { page?: number; params?: { id: string } }): Promise<void> {
      writeJson('goBackPageLogger', { entered: true }, 'sessionStorage')
      // The home page lies below the broadcast. A learner who may not watch stays there.
      await openPath('/home', { replace: true })
      if (visit.page !== 0 || !visit.params) return
      const { openItem } = await import('../openItem')
      await openItem({ kind: 'live', id: visit.params.id })
    },
  },
})
