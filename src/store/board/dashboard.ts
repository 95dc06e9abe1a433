import { defineStore } from 'pinia'
import { dashTemplate, type Board } from '@/api/board'

type DashboardState = {
  /** What the list has read for the page that it opens. */
  board: Board | null
}

export const useDashboardStore = defineStore('dashboard', {
  state: (): DashboardState => ({ board: null }),
  actions: {
    /** Reads a board before its page opens: whoever can't have it stays where they are. */
    async prepareBoard(id: string): Promise<void> {
      this.board = await dashTemplate(id)
    },

    /** The one that was prepared, once; after that, the board as it is now. */
    async takeBoard(id: string): Promise<Board> {
      const { board } = this
      this.board = null
      return board?.id === id ? board : dashTemplate(id)
    },
  },
})
