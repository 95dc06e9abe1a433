import { defineStore } from 'pinia'
import { reactive } from 'vue'
import { getKnowledgeList, type KnowledgeFilter, type KnowledgeRow } from '@/api/knowledge'
import type { Page } from '@/commons/lists/usePagedList'

type KnowledgeState = {
  /** The rows of the list that the learner comes back to. */
  knowledgeList: KnowledgeRow[]
}

export const useKnowledgeStore = defineStore('knowledge', {
  state: (): KnowledgeState => ({ knowledgeList: [] }),
  actions: {
    async getKnowledgeList(filter: KnowledgeFilter): Promise<Page<KnowledgeRow>> {
      const page = await getKnowledgeList(filter)
      return { ...page, items: page.items.map((row) => reactive(row)) }
    },
    /** Changes the row of an item where the list holds one: one more view, a new average score. */
    UPDATE_KNOWLEDGE_LIST_ITEM({ id, next }: { id: string; next: (row: KnowledgeRow) => void }): void {
      const row = this.knowledgeList.find((item) => String(item.id) === String(id))
      if (row) next(row)
    },
  },
})
