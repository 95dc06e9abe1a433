import { getSignLateTimeFn, type SignSession } from '@/api/class/attendance'
import { showFailure } from '@/commons/failure'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { showToast } from '@/commons/toast'
import { useClassStore } from '@/store/class/class'
import { signStrings as texts } from './i18n/signStrings'

/** Leave begins with this session, and may last until the last one of the class. */
export async function askLeave(classId: string, session: SignSession): Promise<void> {
  const { id: signId, startTime, endTime: sessionEnd } = session
  if (useClassStore().refusesTeacher(classId)) return
  try {
    const end = await askHere(() => getSignLateTimeFn(classId))
    if (!end) return showToast(texts.noLastTime)
    const query = { classId, signId }
    await openScreen('askLeave', { start: String(startTime), end: String(end), sessionEnd }, { query })
  } catch (failure) {
    showFailure(failure)
  }
}

/** What has become of a request. */
export async function showLeave(classId: string, session: SignSession, isClosed: boolean): Promise<void> {
  if (useClassStore().refusesTeacher(classId)) return
  const { id: signId, startTime: start, endTime: end, classSignDetail } = session
  const about = { title: texts.leave, start, end, signDetailId: classSignDetail?.id }
  await openScreen('signState', { signId }, { query: { ...about, classIsEnd: String(isClosed) } })
}
