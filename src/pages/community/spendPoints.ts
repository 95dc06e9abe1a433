import { getIdentityNeedCheck } from '@/api/accountSetup'
import { errorCodeOf } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { askForPassword } from '@/components/form/askForPassword'
import { pointsStrings } from './i18n/points'

type Payment = {
  /** What is paid for: nobody pays for it a second time while the first payment is under way. */
  name: string
  /** Tells the price. */
  question: string
  cancelText?: string
  pay: () => Promise<unknown>
  /** Whether the platform has the points already. */
  isPaid: () => Promise<boolean>
}

const underWay = new Set<string>()

/**
 * The one way to pay with points: learners say who they are and agree with the price. True once it is paid, false where
 * they would rather not. Rejects where the platform refuses.
 */
export async function spendPoints(payment: Payment): Promise<boolean> {
  const { name } = payment
  if (underWay.has(name)) return false
  underWay.add(name)
  try {
    // From another phone, or by a request whose answer got lost.
    if (await masked(payment.isPaid)) return true
    return (await isAgreed(payment)) && (await pay(payment))
  } finally {
    underWay.delete(name)
  }
}

async function isAgreed({ question, cancelText }: Payment): Promise<boolean> {
  const { identify, title, password, missingPassword, wrongPassword, ok } = pointsStrings
  const words = {
    title,
    placeholder: password,
    missing: missingPassword,
    wrong: wrongPassword,
    confirm: ok,
  }
  if (!(await masked(getIdentityNeedCheck)) && !(await askForPassword(identify, words))) return false
  return showMessageBox({ message: question, confirmText: ok, cancelText, cancel: true })
}

async function pay({ pay, isPaid }: Payment): Promise<true> {
  try {
    await masked(pay)
  } catch (failure) {
    // Without a reason for a refusal, the points may be gone all the same.
    if (errorCodeOf(failure) || !(await masked(isPaid))) throw failure
  }
  return true
}
