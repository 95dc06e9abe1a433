import { getIdentityNeedCheck } from '@/api/accountSetup'
import { Setback } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { findArrived, sendOnce, type Attempt } from '@/commons/sendOnce'
import { askForPassword } from '@/components/form/askForPassword'
import { usePointsStore } from './points'
import { pointsTexts as texts } from './pointsTexts'

/** `send` takes the points. */
export type Payment<Answer, Found = Answer> = Attempt<Answer, Found> & {
  /** Tells the price, as it is after the look for an earlier payment. */
  question: () => string
  cancelText?: string
}

const underWay = new Set<string>()

/**
 * The one way to pay with points: learners say who they are and agree with the price, and nobody pays twice. Gives what
 * the platform gives for them. Rejects where it refuses, and without words where the learner would rather not.
 */
export async function spendPoints<Answer, Found = Answer>(
  payment: Payment<Answer, Found>,
): Promise<Answer | Found> {
  const { place, hasArrived } = payment
  if (underWay.has(place)) throw new Setback()
  underWay.add(place)
  try {
    // What there is once only may have been paid for on another phone.
    const paid = await masked(hasArrived ?? (() => findArrived(payment)))
    if (paid) return paid
    await askToPay(payment)
    const given = await masked(() => sendOnce(payment))
    usePointsStore().haveChanged()
    return given
  } finally {
    underWay.delete(place)
  }
}

async function askToPay({ question, cancelText }: Payment<unknown>): Promise<void> {
  const { identify, title, password, missingPassword, wrongPassword, ok } = texts
  const words = {
    title,
    placeholder: password,
    missing: missingPassword,
    wrong: wrongPassword,
    confirm: ok,
  }
  const isKnown = (await masked(getIdentityNeedCheck)) || (await askForPassword(identify, words))
  const agrees =
    isKnown && (await showMessageBox({ message: question(), confirmText: ok, cancelText, cancel: true }))
  if (!agrees) throw new Setback()
}
