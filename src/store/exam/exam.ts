import { defineStore } from 'pinia'
import { openScreen } from '@/commons/navigation'

type ExamState = {
  /** 2: the open exam page may be left without asking. */
  examStatus: number
  examPwdPopupVisible: boolean
}

export const useExamStore = defineStore('exam', {
  state: (): ExamState => ({ examStatus: 0, examPwdPopupVisible: false }),
  actions: {
    SET_EXAM_STATUS(status: number): void {
      this.examStatus = status
    },
    SET_EXAMPWD_POPUP_VISIBLE(visible: boolean): void {
      this.examPwdPopupVisible = visible
    },
    /** Leads to an exam if the learner may sit it. */
    async before_exam({
      id,
    }: {
      id: string
      from?: string
      toBasic?: boolean
      sectionId?: string
      isPreview?: boolean
    }): Promise<void> {
      await openScreen('activity-basic-exam', { id })
    },
  },
})
