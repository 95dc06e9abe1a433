import { putTrainAudit, type SignUp } from '@/api/class/teaching'
import { Setback } from '@/commons/failure'
import { JustChanged } from '@/commons/lists/justChanged'
import { showMessageBox } from '@/commons/messageBox'
import { sendInOrder } from '@/commons/sendOnce'
import { deskStrings } from '../i18n/deskStrings'

export const accepted = 2
export const refused = 3

const decisions = new JustChanged<SignUp>()
export const withDecision = (signUp: SignUp): SignUp => decisions.upToDate(signUp.id, signUp)

/** Rejects where the platform refuses, and where it has changed nothing. */
export async function decideSignUps(
  ids: string[],
  status: typeof accepted | typeof refused,
  reason = '',
): Promise<void> {
  await sendInOrder(`sign-ups ${ids.join()}`, [status, reason], async () => {
    if (!(await putTrainAudit(ids, status, reason))) throw new Setback(deskStrings.signUps.unchanged)
  })
  for (const id of ids) decisions.note(id, (signUp) => ({ ...signUp, status }))
}

export function mayAccept(count: number): Promise<boolean> {
  const { askPass, pass } = deskStrings.signUps
  return showMessageBox({ message: askPass(count), confirmText: pass, cancel: true })
}
