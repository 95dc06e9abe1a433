import { defineStore } from 'pinia'
import type { ApprovalStatus } from '@/api/centre/approvals'

type ApprovalState = {
  /** The request that was decided or withdrawn last, on a page of its own: lists that show it follow. */
  settled: {
    processInstanceId: string
    status: ApprovalStatus
    /** It still waits for the member's word. */
    isWaiting: boolean
  } | null
}

export const useApprovalStore = defineStore('approval', {
  state: (): ApprovalState => ({ settled: null }),
})
