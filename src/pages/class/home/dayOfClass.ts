import { activityForecast, getBusinessList, type ClassActivity } from '@/api/class/tasks'
import { ownId } from '@/commons/root'
import { date } from '@/commons/time'
import { platformNow } from '@/commons/time/platformClock'

/** What is on today, or else on the next day with anything. */
export type DayOfClass = {
  /** On which this was the answer, "YYYY-MM-DD". */
  askedOn: string
  activities: ClassActivity[]
  isForecast: boolean
}

export const today = (): string => date(platformNow())

export async function fetchDay(classId: string): Promise<DayOfClass> {
  const memberId = ownId()
  const askedOn = today()
  const activities = await getBusinessList(classId, memberId, askedOn)
  if (activities.length) return { askedOn, activities, isForecast: false }
  const coming = await activityForecast(classId, memberId)
  return { askedOn, activities: coming.map(endOnFirstDay), isForecast: true }
}

/** The forecast is about one day. */
function endOnFirstDay(activity: ClassActivity): ClassActivity {
  const { startTime, endTime } = activity
  if (!startTime || !endTime || date(startTime) === date(endTime)) return activity
  return { ...activity, endTime: new Date(startTime).setHours(23, 59) }
}
