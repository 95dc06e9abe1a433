import { getIdentityNeedCheck } from '@/api/accountSetup'
import { Setback } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { stillHere } from '@/commons/navigation/stillHere'
import { askForPassword } from '@/components/form/askForPassword'
import { bookOnce, findBooked, findPaid } from './bookOnce'
import { pointsTexts as texts } from './pointsTexts'

/** For what there is once only: a subscription, a reward. `send` takes the points. */
export type Payment<Answer, Found = Answer> = {
  place: string
  send: () => Promise<Answer>
  hasArrived: () => Promise<Found | false>
  /** What is said where it had been paid for before, by no try of this one. Without words, that is as good as paid. */
  paidBefore?: () => string
  /** Tells the price, as it is after the look for an earlier payment. */
  question: () => string
  cancelText?: string
}

const underWay = new Map<string, Promise<unknown>>()

/**
 * Has learners say who they are and agree with the price, and pays with their points, once. Gives what the platform
 * gives for them. Rejects where it refuses, and without words where the learner would rather not, or has left. Whoever
 * has left and taps again on a new visit waits until the earlier tap has come to its end.
 */
export async function spendPoints<Answer, Found = Answer>(
  payment: Payment<Answer, Found>,
): Promise<Answer | Found> {
  const { place } = payment
  const isHere = stillHere()
  const earlier = underWay.get(place)
  const paying = masked(() => Promise.allSettled([earlier])).then(() => pay(payment, isHere))
  underWay.set(place, paying)
  try {
    return await paying
  } finally {
    if (underWay.get(place) === paying) underWay.delete(place)
  }
}

async function pay<Answer, Found>(
  payment: Payment<Answer, Found>,
  isHere: () => boolean,
): Promise<Answer | Found> {
  const tried = await masked(() => findBooked(payment))
  if (tried) return tried
  const paid = await masked(() => findPaid(payment))
  if (paid && payment.paidBefore) throw new Setback(payment.paidBefore())
  if (paid) return paid
  if (!isHere()) throw new Setback()
  await askToPay(payment, isHere)
  return await masked(() => bookOnce(payment))
}

async function askToPay({ question, cancelText }: Payment<unknown>, isHere: () => boolean): Promise<void> {
  const { identify, title, password, missingPassword, wrongPassword, ok } = texts
  const words = {
    title,
    placeholder: password,
    missing: missingPassword,
    wrong: wrongPassword,
    confirm: ok,
  }
  const needsNoCheck = await masked(getIdentityNeedCheck)
  const isKnown = isHere() && (needsNoCheck || (await askForPassword(identify, words)))
  const agrees =
    isKnown && (await showMessageBox({ message: question(), confirmText: ok, cancelText, cancel: true }))
  if (!agrees) throw new Setback()
}
