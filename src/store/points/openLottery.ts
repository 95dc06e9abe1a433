import { getLotteryInfo, type LotteryInfo, type ModuleType } from '@/api/points/lottery'
import { failureText, hasSessionEnded } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen, prepareScreen, stillHere } from '@/commons/navigation'

type Wanted = { moduleType: ModuleType; id: string }

/** What the screen that is just opening needs not ask for again. */
let atTheDoor: { wanted: Wanted; info: LotteryInfo | null } | undefined

/** A lottery's entry check: the learner goes in once it is there, and otherwise stays and reads why. */
export async function openLottery(wanted: Wanted): Promise<void> {
  prepareScreen('lottery')
  const isHere = stillHere()
  try {
    atTheDoor = { wanted, info: await masked(() => getLotteryInfo(wanted)) }
  } catch (failure) {
    if (hasSessionEnded(failure)) return
    await showMessageBox({ title: '', message: failureText(failure) })
    return
  }
  if (isHere()) await openScreen('lottery', { type: wanted.moduleType, id: wanted.id })
}

/** For the screen itself, which links open, too. */
export async function enterLottery(wanted: Wanted): Promise<LotteryInfo | null> {
  const known = atTheDoor
  atTheDoor = undefined
  const isWanted = known?.wanted.id === wanted.id && known.wanted.moduleType === wanted.moduleType
  return isWanted ? known.info : getLotteryInfo(wanted)
}
