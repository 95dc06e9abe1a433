import { defineStore } from 'pinia'
import { getIntegralInfo } from '@/api/points/orders'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { forgetFigures } from '../centre/profile'

type PointsState = {
  /** What the learner can spend; null until the platform has told. */
  available: number | null
}

const answers = new LatestAnswer()

/**
 * The learner's points, for every screen that shows them. `bookOnce` says `haveChanged`, and so does whoever earns some
 * on the way.
 */
export const usePointsStore = defineStore('points', {
  state: (): PointsState => ({ available: null }),
  actions: {
    async getIntegralInfo(): Promise<void> {
      const isLatest = answers.ask()
      const available = await getIntegralInfo()
      if (isLatest()) this.available = available
    },

    /** After an order, a draw, a claim, an exchange: what shows points now or later shows the new ones. */
    haveChanged(): void {
      forgetFigures()
      this.getIntegralInfo().catch(console.warn)
    },
  },
})
