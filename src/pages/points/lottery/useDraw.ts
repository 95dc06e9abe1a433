import { onScopeDispose, readonly, ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import type { DrawnPrize, LotteryInfo, ModuleType, WonPrize } from '@/api/points/lottery'
import { failureText, hasSessionEnded } from '@/commons/failure'
import type { Loaded } from '@/commons/lists/useLoaded'
import { closeMessageBox, showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { stillHere } from '@/commons/navigation/stillHere'
import { untilSent } from '@/commons/sendOnce'
import { platformNow } from '@/commons/time/platformClock'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { bookOnce, findBooked } from '@/store/points/bookOnce'
import { lotteryStrings as texts } from '../i18n/lottery'
import { drawAttempt } from './drawAttempt'

/**
 * From a tap on the start button to the prize. The platform alone decides what is won, and takes a free draw or points
 * for it: before the next draw, it tells what that one costs.
 */
export function useDraw(
  lottery: Loaded<LotteryInfo | null>,
  { id, moduleType }: { id: string; moduleType: ModuleType },
  shine: (cell: number) => Promise<void>,
): {
  draw: () => Promise<void>
  /** Another tap would do nothing yet. */
  isBusy: Readonly<Ref<boolean>>
  /** Before anything else, it finds out what has become of an earlier draw. */
  isLooking: Readonly<Ref<boolean>>
  /** From the decision to draw until the prize is shown. */
  isDrawing: Readonly<Ref<boolean>>
  /** What the last draw has brought, until the learner has seen it. */
  drawn: ShallowRef<DrawnPrize | undefined>
} {
  const isDrawing = ref(false)
  const drawn = shallowRef<DrawnPrize>()
  // Who looks at the rules meanwhile comes back to a page that was built anew, and shows nothing of this draw.
  let isOpen = true
  onScopeDispose(() => (isOpen = false))
  const isOnVisit = stillHere()
  const isHere = (): boolean => isOpen && isOnVisit()
  const show = async ({ lotteryPrize }: DrawnPrize): Promise<void> => {
    if (isHere()) await shine(lotteryPrize?.order ?? 0)
  }

  const attempt = drawAttempt(id, moduleType, show, () => lottery.value.value!)

  const { run: findEarlier, isRunning: isLooking } = useOnce(async () => {
    // Whoever has left during a draw is told of it wherever they are by now: here, too.
    if (await untilSent(attempt.place)) await lottery.reload()
    return findBooked(attempt)
  })

  /**
   * Tells of an earlier draw that the learner hasn't seen the end of: the page may have been closed. Only where there is
   * none, and the start button `wasTapped`, a new one begins.
   */
  const { run, isRunning: isBusy } = useOnce(async (wasTapped: boolean) => {
    const earlier = await findEarlier()
    // What is claimed by now, the learner has seen.
    if (earlier && !('status' in earlier && earlier.status)) return tellPrize(earlier)
    if (!wasTapped || !isHere()) return
    // A free draw may be used up by now, in another tab, too: then the next one is asked about.
    await readAgain()
    const info = lottery.value.value
    if (info && isHere() && (await agreesToPay(info))) await drawNow()
  })
  run(false).catch(console.warn)

  async function draw(): Promise<void> {
    const { beginTime, endTime } = lottery.value.value!
    if (platformNow() < beginTime) return tell(texts.evenNotStarted)
    if (platformNow() > endTime) return tell(texts.evenOver)
    await run(true).catch(tellFailure)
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

  async function drawNow(): Promise<void> {
    isDrawing.value = true
    try {
      await tellPrize(await bookOnce(attempt))
    } finally {
      isDrawing.value = false
      if (isHere()) await lottery.reload()
    }
  }

  async function tellPrize(prize: DrawnPrize | WonPrize): Promise<void> {
    isDrawing.value = false
    if (!isHere()) return void tellElsewhere(prize)
    // Whoever was still thinking about leaving sees the prize now.
    closeMessageBox()
    if ('isPrize' in prize) drawn.value = prize
    else {
      showToast(texts.congratulation)
      await openScreen('lotteryExchange', { id: prize.id })
    }
  }

  async function readAgain(): Promise<void> {
    if (!(await lottery.reload())) throw lottery.failure.value
  }

  return { draw, isBusy, isLooking, isDrawing: readonly(isDrawing), drawn }
}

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
  const words = failureText(failure)
  if (words && !hasSessionEnded(failure)) tell(words)
}
