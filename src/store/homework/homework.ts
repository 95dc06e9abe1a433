import { defineStore } from 'pinia'

type HomeworkState = {
  /** Somebody's homework has just been reviewed: the list of what waits is an old one. */
  messageWorkUpdata: boolean
}

export const useHomeworkStore = defineStore('homework', {
  state: (): HomeworkState => ({ messageWorkUpdata: false }),
  actions: {
    MESSAGE_SET_WORK_SCORE_UPDATED(isNews: boolean): void {
      this.messageWorkUpdata = isNews
    },
  },
})
