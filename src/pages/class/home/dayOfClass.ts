import { activityForecast, classSignupBusinessListAction, type ClassActivity } from '@/api/class/tasks'
import { ownId } from '@/commons/root'
import { platformNow } from '@/commons/time/platformClock'
import { endOfPlatformDay, platformDate } from '@/commons/time/platformDate'

/** What is on today, or else on the next day with anything. */
export type DayOfClass = {
  /** On which this was the answer, "YYYY-MM-DD". */
  askedOn: string
  activities: ClassActivity[]
  isForecast: boolean
}

/** The platform's: abroad, the phone may still have the day before. */
export const today = (): string => platformDate(platformNow())

export async function fetchDay(classId: string): Promise<DayOfClass> {
  const memberId = ownId()
  const askedOn = today()
  const activities = await classSignupBusinessListAction(classId, memberId, askedOn)
  if (activities.length) return { askedOn, activities, isForecast: false }
  const coming = await activityForecast(classId, memberId)
  return { askedOn, activities: coming.map(endOnFirstDay), isForecast: true }
}

/** The forecast is about one day. */
function endOnFirstDay(activity: ClassActivity): ClassActivity {
  const { startTime, endTime } = activity
  if (!startTime || !endTime || platformDate(startTime) === platformDate(endTime)) return activity
  return { ...activity, endTime: endOfPlatformDay(startTime) }
}
