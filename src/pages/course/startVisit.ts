import { entrances } from '@/api/entrances'
import { previousScreen } from '@/commons/navigation/history'
import type { ScreenName } from '@/commons/navigation/screens'
import { readText, writeText } from '@/commons/storage'
import { randomUuid } from '@/commons/uuid'
import { useCourseStore } from '@/store/course/course'

/** Other places give theirs in the address. */
const entranceOf: Partial<Record<ScreenName, number>> = {
  'course-list': entrances.courseList,
  'profile-mycourse': entrances.ownCourses,
  profileJob: entrances.position,
  'profile-mytasks': entrances.ownTasks,
  profile: entrances.ownTasks,
  'message-details-id': entrances.message,
}

const lastPlace = 'COURSE_FROM_NAME'

/** From here on, every commit of study carries the visit's own id and where it came from. */
export function startVisit(entranceInAddress: unknown): void {
  const place = previousScreen()
  // The phone may have closed the app on the course page: the learner came from where he came from before.
  if (place) writeText(lastPlace, place)
  const from = (place || readText(lastPlace)) as ScreenName
  const course = useCourseStore()
  course.uuid = randomUuid()
  course.entrance = Number(entranceInAddress ?? entranceOf[from]) || null
}
