import { homeGetLottery } from '@/api/points/lottery'
import { showFailure } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showToast } from '@/commons/toast'
import { arrive, signIn } from '@/store/class/attendance'
import { openAsLearner } from '@/store/openAfterSignIn'
import { homeStrings } from '../i18n'

/** What a scanned code or a link to the home page has the learner take part in; the first that is there counts. */
export type Attendance = {
  lotteryId?: string
  /** Sign-in to a session of the class. */
  signId?: string
  timeStamp?: string
  /** Arrival at the class. */
  baodao?: string
  classId?: string
}

export async function attend(to: Attendance): Promise<void> {
  await openAsLearner(() => takePart(to))
}

async function takePart(to: Attendance): Promise<void> {
  const { lotteryId, signId, timeStamp = '', classId = '' } = to
  if (lotteryId) {
    return tellEnd(async () => {
      await homeGetLottery({ activityId: lotteryId })
      return homeStrings.homeJoinSuccess
    }, homeStrings.homeJoinError)
  }
  if (signId) await signIn({ signId, classId, timeStamp })
  else await arrive(classId)
}

/** The task gives the words for its end; `otherwise` are those for a failure without a reason. */
async function tellEnd(task: () => Promise<string>, otherwise: string): Promise<void> {
  try {
    showToast(await masked(task))
  } catch (failure) {
    showFailure(failure, otherwise)
  }
}
