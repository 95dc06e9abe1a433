import { defineStore } from 'pinia'

type CommentState = {
  /** What the firm calls the lists that its home page leads to; empty: their usual titles. */
  headerTitle: Partial<Record<string, string>>
}

/** Only its given name speaks of comments, which `components/comment` shows. */
export const useCommentStore = defineStore('comment', {
  state: (): CommentState => ({ headerTitle: {} }),
  actions: {
    COMMENT_SET_HEADER_TITLE({ name, value }: { name: string; value: string }): void {
      this.headerTitle[name] = value
    },
  },
})
