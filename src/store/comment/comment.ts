import { defineStore } from 'pinia'

type CommentState = { loading: boolean }

export const useCommentStore = defineStore('comment', {
  state: (): CommentState => ({ loading: false }),
})
