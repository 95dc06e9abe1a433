import { getSignLateTimeFn, type SignSession } from '@/api/class/attendance'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { showToast } from '@/commons/toast'
import { useClassStore } from '@/store/class/class'
import { signStrings as texts } from './i18n/signStrings'
import { fetchSessions } from './leave'

/** Leave begins with this session, and may last until the last one of the class. */
export async function askLeave(classId: string, session: SignSession): Promise<void> {
  const { id: signId, startTime, endTime: sessionEnd } = session
  if (useClassStore().refusesTeacher(classId)) return
  const end = await askHere(() => getSignLateTimeFn(classId))
  if (!end) return showToast(texts.noLastTime)
  const query = { classId, signId }
  await openScreen('askLeave', { start: String(startTime), end: String(end), sessionEnd }, { query })
}

/** What has become of a request. */
export async function showLeave(classId: string, session: SignSession, isClosed: boolean): Promise<void> {
  if (useClassStore().refusesTeacher(classId)) return
  const { id: signId, startTime: start, endTime: end, classSignDetail } = session
  const signDetailId = classSignDetail?.id || (await askHere(() => findRecord(classId, session)))
  const about = { title: texts.leave, start, end, signDetailId, classIsEnd: String(isClosed) }
  await openScreen('signState', { signId }, { query: about })
}

/** Of a request that was sent a moment ago, the phone doesn't know the id yet. */
async function findRecord(classId: string, { id, startTime }: SignSession): Promise<string | undefined> {
  const sessions = await fetchSessions({ classId, start: startTime, end: startTime })
  return sessions.find((session) => session.id === id)?.classSignDetail?.id
}
