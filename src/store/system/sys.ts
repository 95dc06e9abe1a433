import { defineStore } from 'pinia'
import type { RewardRule, ShareRule } from '@/api/ruleTable'
import type { Organization } from '@/api/settings'
import type { ViewableFile } from '@/api/files'
import { readRule } from '@/commons/firmRule'
import { openPath, openScreen } from '@/commons/navigation/screens'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { writeJson } from '@/commons/storage'
import { openItem } from '../openItem'

type SysState = {
  /** Names of the screens that stay alive while another one is shown. The root screen keeps the list. */
  keepAliveList: string[]
  /** The organisation whose home page the learner chose. */
  organizationSelect: Organization | null
  /** Empty until the rule has been read. */
  reward: RewardRule
  /** Null until the rule has been read. */
  shareConfig: ShareRule | null
  isShowCreateGensee: boolean
}

export const useSysStore = defineStore('sys', {
  persist: true,
  state: (): SysState => ({
    keepAliveList: [],
    organizationSelect: null,
    reward: {},
    shareConfig: null,
    isShowCreateGensee: false,
  }),
  actions: {
    CLEAR_KEEP_ROUTE(): void {
      this.keepAliveList = []
    },
    SYSTEM_SET_ORGANIZATION_ID_SELECT(organization: Organization | null): void {
      this.organizationSelect = organization
    },
    SET_REWARD(rule: RewardRule): void {
      this.reward = rule
    },
    SHARE_CONFIG(rule: ShareRule): void {
      this.shareConfig = rule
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

    /** Where a file can be read online. With `fromZS` that page is opened, too. */
    async getDownEncodeAuthAction(file: ViewableFile): Promise<{ url?: string }> {
      const isWanted = stillWanted()
      const viewer = await (await import('@/api/files')).fetchFileViewer(file)
      if (file.fromZS && viewer.url && isWanted()) {
        const { id, title, knowledgeId, isKnowledge } = file
        const query = {
          url: viewer.url,
          name: title,
          id,
          knowledgeId,
          isKnowledge: isKnowledge ? 'true' : undefined,
        }
        await openScreen('CourseUrl', { isConverted: true }, { query })
      }
      return viewer
    },

    /** Back to the live broadcast whose share page asked for the sign-in; it is opened once. */
    async goBackPageLogger(visit: { page?: number; params?: { id: string } }): Promise<void> {
      writeJson('goBackPageLogger', { entered: true }, 'sessionStorage')
      // The home page lies below the broadcast. A learner who may not watch stays there.
      await openPath('/home', { replace: true })
      if (visit.page === 0 && visit.params) await openItem({ kind: 'live', id: visit.params.id })
    },
  },
})
