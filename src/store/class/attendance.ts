import {
  getReportDataFn,
  getSigns,
  qrReport,
  qrSign as recordSignIn,
  type SignCode,
} from '@/api/class/attendance'
import { isThere } from '@/api/class/attendanceStates'
import { hasSessionEnded, isRefusal, showFailure } from '@/commons/failure'
import { MASK, masked, whileHere } from '@/commons/loadingMask'
import { codeValues } from '@/commons/phone/codeValues'
import { qrSign } from '@/commons/phone/qrCode'
import { ownId } from '@/commons/root'
import { atMost, wait } from '@/commons/time/wait'
import { showToast } from '@/commons/toast'
import { useOnceEach } from '@/commons/useOnce'
import { openAsLearner } from '../openAfterSignIn'
import { useClassStore } from './class'
import { classTexts as texts } from './classTexts'

/* The codes at the door of a class. Every scan ends with a word to the learner. */

/** Milliseconds before a request is sent again that got no answer: at a door, everybody asks at once. */
const pauses = [1000, 2000, 4000]
/** Milliseconds for the look before anything is sent: a bad network must not hold that up. */
const longestLook = 2000

/** True when the learner's attendance stands on the platform. */
export async function signIn(code: SignCode): Promise<boolean> {
  return record(
    async () => !!(await recordSignIn(code)).id,
    async () => {
      const sessions = await getSigns({ classId: code.classId, pageSize: 200, status: '' })
      return isThere(sessions.find(({ id }) => id === code.signId)?.classSignDetail ?? {})
    },
    { done: texts.signinSuc, failed: texts.signinFaild },
  )
}

/** True when the learner has arrived at the class. */
export async function arrive(classId: string): Promise<boolean> {
  return record(
    async () => Number(await qrReport({ classId })) === 1,
    async () => {
      const memberId = ownId()
      return (await getReportDataFn(memberId, classId)).classStudent?.isReport === 2
    },
    { done: texts.signupSuc, failed: texts.signupFaild },
  )
}

async function record(
  send: () => Promise<boolean>,
  isRecorded: () => Promise<boolean>,
  words: { done: string; failed: string },
): Promise<boolean> {
  const raiseMask = whileHere(MASK)
  /** Raises the mask anew for each try: it drops by itself after a while, and a bad network may take longer. */
  const underMask = (ask: () => Promise<boolean>) => (): Promise<boolean> => {
    raiseMask()
    return ask()
  }
  try {
    const isDone = await masked(() => makeSure(underMask(send), underMask(isRecorded)))
    showToast(isDone ? words.done : words.failed)
    return isDone
  } catch (failure) {
    showFailure(failure, words.failed)
    return false
  }
}

/** The platform may refuse only because an earlier try has arrived: of this scan, or of the one before. */
async function makeSure(send: () => Promise<boolean>, isRecorded: () => Promise<boolean>): Promise<boolean> {
  // A scan would replace what the head teacher has entered.
  const isEntered = await atMost(longestLook, isRecorded()).catch((failure: unknown) => {
    if (hasSessionEnded(failure)) throw failure
  })
  if (isEntered) return true

  let refusal: unknown
  try {
    if (await untilAnswered(send)) return true
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    refusal = failure
  }
  const isDone = await untilAnswered(isRecorded).catch((failure: unknown) => {
    if (!isRefusal(failure)) throw failure
    return false
  })
  if (!isDone && refusal) throw refusal
  return isDone
}

async function untilAnswered(ask: () => Promise<boolean>): Promise<boolean> {
  for (const pause of pauses) {
    try {
      return await ask()
    } catch (failure) {
      if (isRefusal(failure) || hasSessionEnded(failure)) throw failure
      await wait(pause + Math.random() * 1000)
    }
  }
  return ask()
}

/** What a class page has a learner scan. */
type Scan = {
  classId: string
  /** The session whose button was tapped: only its own code counts. */
  signId?: string
  /**
   * The platform has recorded it: the page says so, and reads anew. Without a `signId`, it has recorded the learner's
   * arrival.
   */
  recorded: (signId?: string) => void
}

/** Opens the scanner, for learners only. */
export async function scanAttendance(scan: Scan): Promise<void> {
  if (useClassStore().refusesTeacher(scan.classId)) return
  const follow = (text: string): void => void followCode(text, scan)
  await qrSign(follow, follow)
}

/** Some scanners report a code twice. The next one counts at once: codes are renewed while people stand at the door. */
const { run: followCode } = useOnceEach(async (text: string, { classId, signId, recorded }: Scan) => {
  const code = attendanceCode(text, classId)
  if (!code) return void showToast(texts.errorQr)
  if (signId && code.signId && code.signId !== signId) return void showToast(texts.idIsNotTheSame)
  await openAsLearner(async () => {
    const isRecorded = code.signId
      ? await signIn({ timeStamp: '', ...code, signId: code.signId })
      : await arrive(code.classId)
    if (isRecorded) recorded(code.signId)
  })
}, String)

/** Undefined for a code that is none of a class. Without a `signId` it stands for the arrival. */
export function attendanceCode(
  text: string,
  classId: string,
): { classId: string; signId?: string; timeStamp?: string } | undefined {
  if (text.includes('qrScan')) {
    const { businessType, businessId = '', signId, timeStamp } = codeValues(text)
    if (businessType === '8' && signId) return { classId: businessId, signId, timeStamp }
    return businessType === '9' ? { classId: businessId } : undefined
  }
  try {
    const values = JSON.parse(text) as Record<string, string | number>
    if (Number(values.activityType) !== 2 || Number(values.businessType) !== 6) return undefined
    const id = String(values.businessId)
    return id === classId ? { classId } : { classId, signId: id, timeStamp: String(values.timeStamp ?? '') }
  } catch {
    return undefined
  }
}
