import {
  getLottery,
  getLotteryInfo,
  lotteryRecord,
  type DrawnPrize,
  type LotteryInfo,
  type ModuleType,
  type WonPrize,
} from '@/api/points/lottery'
import type { Attempt } from '@/commons/sendOnce'
import { lotteryStrings as texts } from '../i18n/lottery'

/** What a draw changes: free draws, or points by its price, and the prizes that were won. */
type Before = Pick<LotteryInfo, 'freeCount' | 'ownerIntegral' | 'integral'> & { won: string[] }

async function readBefore(
  { freeCount, ownerIntegral, integral }: LotteryInfo,
  moduleType: ModuleType,
): Promise<Before> {
  return { freeCount, ownerIntegral, integral, won: (await newestPrizes(moduleType)).map(({ id }) => id) }
}

/** How a draw takes place once, though its answer may get lost. `show` ends when the learner has seen the prize. */
export function drawAttempt(
  activityId: string,
  moduleType: ModuleType,
  show: (prize: DrawnPrize) => Promise<void>,
  infoNow: () => LotteryInfo,
): Attempt<DrawnPrize, DrawnPrize | WonPrize, Before> {
  return {
    place: `lottery ${activityId}`,
    before: () => readBefore(infoNow(), moduleType),
    // Mostly the light runs for longer than that would take, and a blank may leave nothing to be found.
    isReadNext: false,
    async send() {
      const prize = await getLottery({ activityId, moduleType })
      // The draw ends only then: if the page is closed meanwhile, the next visit looks for the prize and tells of it.
      await show(prize)
      return prize
    },
    async hasArrived({ won, ...paid }) {
      // The purse is read first: a prize that was paid from it stands on the list by then. Where no new prize does, the
      // draw was a blank.
      const now = await getLotteryInfo({ moduleType, id: activityId })
      const prize = (await newestPrizes(moduleType)).find(({ id }) => !won.includes(id))
      return prize ?? (!!now && hasPaid(paid, now) && blank())
    },
  }
}

async function newestPrizes(moduleType: ModuleType): Promise<WonPrize[]> {
  const { items } = await lotteryRecord({ page: 1, pageSize: 10, exchangeStatus: '' })
  return items.filter(({ source }) => String(source) === moduleType)
}

/**
 * Points go elsewhere, too. So a draw counts as paid with them only where no free draw was left, and exactly its price
 * is gone.
 */
function hasPaid({ freeCount, ownerIntegral, integral }: Omit<Before, 'won'>, now: LotteryInfo): boolean {
  if (freeCount) return now.freeCount < freeCount
  return integral > 0 && ownerIntegral - now.ownerIntegral === integral
}

const blank = (): DrawnPrize => ({
  id: '',
  lotteryPrize: null,
  lotteryPrizeName: texts.noPrize,
  isPrize: 0,
})
