import { onScopeDispose, readonly, ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import {
  getLottery,
  lotteryRecord,
  type DrawnPrize,
  type LotteryInfo,
  type ModuleType,
  type WonPrize,
} from '@/api/points/lottery'
import { failureText, hasSessionEnded, isRefusal } from '@/commons/failure'
import type { Loaded } from '@/commons/lists/useLoaded'
import { closeMessageBox, showMessageBox } from '@/commons/messageBox'
import { openScreen, stillHere } from '@/commons/navigation'
import { findArrived, sendOnce, type Attempt } from '@/commons/sendOnce'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { usePointsStore } from '@/store/points/points'
import { lotteryStrings as texts } from '../i18n/lottery'

/**
 * From a tap on the start button to the prize. The platform alone decides what is won, and takes a free draw or points
 * for it: before the next draw, it tells what that one costs.
 */
export function useDraw(
  lottery: Loaded<LotteryInfo | null>,
  moduleType: ModuleType,
  shine: (cell: number) => Promise<void>,
): {
  draw: () => Promise<void>
  /** Another tap would do nothing yet. */
  isBusy: Readonly<Ref<boolean>>
  /** From the decision to draw until the prize is shown. */
  isDrawing: Readonly<Ref<boolean>>
  /** What the last draw has brought, until the learner has seen it. */
  drawn: ShallowRef<DrawnPrize | undefined>
} {
  const isDrawing = ref(false)
  const drawn = shallowRef<DrawnPrize>()
  /** The light still runs for it. */
  let unseen: DrawnPrize | undefined
  onScopeDispose(() => unseen && tellElsewhere(unseen))

  const { run: drawOnce, isRunning: isBusy } = useOnce(async () => {
    try {
      // A free draw may be used up by now, in another tab, too: then the next one is asked about.
      await readAgain()
      const info = lottery.value.value
      if (!info) return
      const earlier = await findArrived(attemptAt(info))
      if (earlier) return openClaim(earlier)
      if (await agreesToPay(info)) await drawFrom(info)
    } catch (failure) {
      tellFailure(failure)
    }
  })

  async function draw(): Promise<void> {
    const { beginTime, endTime } = lottery.value.value!
    if (Date.now() < beginTime) return tell(texts.evenNotStarted)
    if (Date.now() > endTime) return tell(texts.evenOver)
    await drawOnce()
  }

  async function agreesToPay({
    lotteryTactic,
    freeCount,
    ownerIntegral,
    integral,
  }: LotteryInfo): Promise<boolean> {
    if (lotteryTactic === 0 || freeCount > 0) return true
    if (ownerIntegral < integral) {
      tell(texts.InsufficientLottery)
      return false
    }
    const message = `${texts.consumedLottery}\n${texts.price(integral)}`
    return showMessageBox({ title: '', message, cancel: true })
  }

  async function drawFrom(info: LotteryInfo): Promise<void> {
    const isHere = stillHere()
    isDrawing.value = true
    try {
      const prize = await sendOnce(attemptAt(info)).finally(() => usePointsStore().haveChanged())
      if (!isHere()) return void tellElsewhere(prize)
      if (!('isPrize' in prize)) return openClaim(prize)
      unseen = prize
      await shine(prize.lotteryPrize?.order ?? 0)
      unseen = undefined
      // Whoever was still thinking about leaving sees the prize now.
      closeMessageBox()
      drawn.value = prize
    } catch (failure) {
      // No prize has come of it, but perhaps it was paid for: then the draw has taken place, and it was a blank.
      const isRead = await lottery.reload()
      if (isRefusal(failure) || !isRead || !hasPaid(info, lottery.value.value!)) throw failure
      drawn.value = { id: '', lotteryPrize: null, lotteryPrizeName: texts.noPrize, isPrize: 0 }
    } finally {
      isDrawing.value = false
    }
    await readAgain().catch(console.warn)
  }

  /** A lost answer is looked for among what was won here. What is claimed by now, the learner has seen. */
  const attemptAt = ({ id: activityId }: LotteryInfo): Attempt<DrawnPrize, WonPrize> => ({
    place: `draw ${activityId}`,
    send: () => getLottery({ activityId, moduleType }),
    findAlike: async () => {
      const newest = await lotteryRecord({ page: 1, pageSize: 10, exchangeStatus: '' })
      return newest.items.filter(({ source, status }) => String(source) === moduleType && !status)
    },
  })

  function openClaim({ id }: WonPrize): void {
    isDrawing.value = false
    showToast(texts.congratulation)
    void openScreen('lotteryExchange', { id })
  }

  async function readAgain(): Promise<void> {
    if (!(await lottery.reload())) throw lottery.failure.value
  }

  return { draw, isBusy, isDrawing: readonly(isDrawing), drawn }
}

const hasPaid = (before: LotteryInfo, after: LotteryInfo): boolean =>
  after.freeCount < before.freeCount || after.ownerIntegral < before.ownerIntegral

/** Whoever has left during the draw learns what they have won, wherever they are by now. */
async function tellElsewhere(prize: DrawnPrize | WonPrize): Promise<void> {
  if ('isPrize' in prize && !prize.isPrize) return
  const { id, lotteryPrizeName: message = '' } = prize
  const { congratulation: title, exchangeNow: confirmText, exchangeLater: cancelText } = texts
  const wantsIt = await showMessageBox({
    ...{ title, message, confirmText, cancelText },
    cancel: true,
  })
  if (wantsIt) await openScreen('lotteryExchange', { id })
}

function tell(message: string): void {
  void showMessageBox({ title: '', message })
}

function tellFailure(failure: unknown): void {
  console.error(failure)
  if (!hasSessionEnded(failure)) tell(failureText(failure))
}
