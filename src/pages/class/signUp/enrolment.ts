import {
  classSignupGetSignUpInfoAction,
  type ClassInfo,
  type Enrolment,
  type EnrolmentAnswer,
} from '@/api/class/classInfo'
import { errorCodeOf, Setback } from '@/commons/failure'
import { signUpStrings } from '../i18n/signUpStrings'

export type SignUpState = 'open' | 'early' | 'closed' | 'waiting' | 'refused'

/** What somebody who isn't a member can do. Who waits for a decision does so after the end, too. */
export function signUpState(
  { registerTime, registerEndTime }: Pick<ClassInfo, 'registerTime' | 'registerEndTime'>,
  enrolment: Enrolment | undefined,
  now: number,
): SignUpState {
  if (enrolment?.status === 1) return 'waiting'
  if (registerEndTime && now > registerEndTime) return 'closed'
  if (registerTime && now < registerTime) return 'early'
  return enrolment?.status === 3 ? 'refused' : 'open'
}

/** What has become of it, also where only the answer was lost: nobody has to enrol twice. */
export async function enrol(classId: string, send: () => Promise<EnrolmentAnswer>): Promise<number> {
  try {
    return (await send()).status
  } catch (failure) {
    if (errorCodeOf(failure)) throw failure
    const known = await classSignupGetSignUpInfoAction(classId).catch(() => undefined)
    if (known?.status === 1 || known?.status === 2) return known.status
    throw new Setback(signUpStrings.unstable)
  }
}
