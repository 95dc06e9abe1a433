import { getLotteryInfo, type ModuleType } from '@/api/points/lottery'
import { failureText, hasSessionEnded } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen, prepareScreen, stillHere } from '@/commons/navigation'
import { readAhead } from '@/commons/readAhead'

type Wanted = { moduleType: ModuleType; id: string }

const lotteries = readAhead(getLotteryInfo)
/** For the screen itself, which links open, too. */
export const enterLottery = lotteries.take

/** A lottery's entry check: the learner goes in once it is there, and otherwise stays and reads why. */
export async function openLottery(wanted: Wanted): Promise<void> {
  prepareScreen('lottery')
  const isHere = stillHere()
  try {
    await masked(() => lotteries.ahead(wanted))
  } catch (failure) {
    if (hasSessionEnded(failure)) return
    await showMessageBox({ title: '', message: failureText(failure) })
    return
  }
  if (isHere()) await openScreen('lottery', { type: wanted.moduleType, id: wanted.id })
}
