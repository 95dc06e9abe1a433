import { sendOnce, untilKnown, untilSent, type Attempt } from '@/commons/sendOnce'
import { usePointsStore } from './points'

/**
 * The one door for what earns or costs points when the learner says so: an order, a draw, an exchange. It arrives once,
 * and whatever came of it, every screen shows the points as they are then. Nobody is asked to pay again for what they
 * have just paid.
 */
export async function bookOnce<Answer, Found = Answer, Before = unknown>(
  attempt: Attempt<Answer, Found, Before>,
): Promise<Answer | Found> {
  try {
    return await sendOnce({ isReadNext: true, ...attempt, isCostly: true })
  } finally {
    usePointsStore().haveChanged()
  }
}

/** What has become of an earlier try: for learners who come back to it, before they are asked or told anything else. */
export async function findBooked<Answer, Found = Answer, Before = unknown>(
  attempt: Attempt<Answer, Found, Before>,
): Promise<Answer | Found | undefined> {
  const found = await untilKnown(attempt)
  if (found) usePointsStore().haveChanged()
  return found
}

/** Like `findBooked`, for what can be had once only: it may have been paid for before a reload, or on another phone. */
export async function findPaid<Found>(payment: {
  place: string
  hasArrived: () => Promise<Found>
}): Promise<Found> {
  await untilSent(payment.place)
  const found = await payment.hasArrived()
  if (found) usePointsStore().haveChanged()
  return found
}
