import { putTrainAudit, type SignUp } from '@/api/class/teaching'
import { Setback } from '@/commons/failure'
import { JustChanged } from '@/commons/lists/justChanged'
import { showMessageBox } from '@/commons/messageBox'
import { sendInOrder } from '@/commons/sendOnce'
import { forSameLearner } from '@/commons/session/sameLearner'
import { deskStrings } from '../i18n/deskStrings'

export const accepted = 2
export const refused = 3

const decisions = new JustChanged<SignUp>()
export const withDecision = (signUp: SignUp): SignUp => decisions.upToDate(signUp.id, signUp)

export type Decision = typeof accepted | typeof refused

/** The platform tells each of them, while the phone waits no longer than half a minute. */
const mostAtOnce = 200

/**
 * Rejects where the platform refuses, and where it has changed nothing. Many go out in portions: those that have arrived
 * stand, though the next one may fail.
 */
export async function decideSignUps(ids: string[], status: Decision, reason = ''): Promise<void> {
  for (let at = 0; at < ids.length; at += mostAtOnce) {
    const some = ids.slice(at, at + mostAtOnce)
    await forSameLearner(
      sendInOrder(`sign-ups ${some.join()}`, [status, reason], async () => {
        if (!(await putTrainAudit(some, status, reason))) throw new Setback(deskStrings.signUps.unchanged)
      }),
    )
    for (const id of some) decisions.note(id, (signUp) => ({ ...signUp, status }))
  }
}

export function mayAccept(count: number): Promise<boolean> {
  const { askPass, pass } = deskStrings.signUps
  return showMessageBox({ message: askPass(count), confirmText: pass, cancel: true })
}
