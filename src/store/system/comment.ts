import { defineStore } from 'pinia'
import { useHomeStore } from '../home/home'

/** Only its given name speaks of comments, which `components/comment` shows. */
export const useCommentStore = defineStore('comment', {
  getters: {
    /** What the menu of the firm's home page calls the lists that it leads to; missing: their usual titles. */
    headerTitle(): Partial<Record<string, string>> {
      const entries = useHomeStore().homeSortDatas.flatMap((block) =>
        block.moduleCode === 'quick-nav' ? block.items : [],
      )
      const nameOf = (area: string): string | undefined =>
        entries.find(({ code, url }) => code === area && !url)?.name
      return {
        knowledge: nameOf('knowledge'),
        ask: nameOf('ask'),
        course: nameOf('course'),
        subject: nameOf('special'),
        shop: nameOf('shop'),
      }
    },
  },
})
