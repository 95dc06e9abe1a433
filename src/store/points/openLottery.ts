import { getLotteryInfo, type ModuleType } from '@/api/points/lottery'
import { failureText, hasSessionEnded } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { readAhead, readThenOpen } from '@/commons/readAhead'
import { setPlatformClock } from '@/commons/time/platformClock'

type Wanted = { moduleType: ModuleType; id: string }

const lotteries = readAhead(async (wanted: Wanted) => {
  const info = await getLotteryInfo(wanted)
  setPlatformClock(info?.systemCurrentTime)
  return info
})
/** For the screen itself, which links open, too. */
export const enterLottery = lotteries.take

/** A lottery's entry check: the learner goes in once it is there, and otherwise stays and reads why. */
export async function openLottery(wanted: Wanted): Promise<void> {
  const { moduleType: type, id } = wanted
  try {
    await readThenOpen(() => lotteries.ahead(wanted), 'lottery', { type, id })
  } catch (failure) {
    if (!hasSessionEnded(failure)) await showMessageBox({ title: '', message: failureText(failure) })
  }
}
