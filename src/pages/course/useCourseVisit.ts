import { ref, watch, type Ref } from 'vue'
import { onBeforeRouteLeave, useRoute } from 'vue-router'
import type { CourseContainer } from '@/api/course'
import type { ScreenName } from '@/commons/navigation/screens'
import { useIsShown } from '@/commons/navigation/useIsShown'
import { useComeBack } from '@/commons/lists/useComeBack'
import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'
import { useCourseStore } from '@/store/course/course'
import { useStudyStore } from '@/store/course/study'
import { startVisit } from './startVisit'
import { useCourseShare } from './useCourseShare'

type OpenCourse = NonNullable<ReturnType<typeof useStudyStore>['courseInfo']>

/** What the address says. */
type Wanted = CourseContainer & {
  id: string
  /** The store may hold the course, but an old state of it. */
  isRequest?: boolean
}

/** What another page may have changed when the learner comes back to this one. */
type News = 'progress' | 'examResults' | 'nothing'

/** Any other page may have led to an exam. */
const changedBy: Partial<Record<ScreenName, News>> = {
  CoursePDF: 'progress',
  CourseUrl: 'progress',
  workDetails: 'progress',
  'activity-research': 'progress',
  reply: 'nothing',
  'subject-details-download': 'nothing',
  'course-detail-photo': 'nothing',
  topicDetails: 'nothing',
}

/** The course that the last visit has shown. Where the store still holds it, its marks are those of that visit. */
let lastShown: OpenCourse | undefined

/**
 * A visit to a course lasts from the moment that its page is opened until the page shows another course. Who comes back
 * from a screen in between finds the course as it was, with the marks up to date.
 */
export function useCourseVisit(
  wanted: () => Wanted,
  /** False for a course that is studied elsewhere: the page then shows nothing of it. */
  isStudiedHere = (_course: OpenCourse): boolean => true,
): {
  /** Counts the times that the learner has entered a course. */
  visit: Readonly<Ref<number>>
  entered: Loaded<OpenCourse | undefined>
} {
  const study = useStudyStore()
  const route = useRoute()
  const visit = ref(1)
  const entered = useLoaded(() => visit.value, enter)
  const course = entered.value
  const isShown = useIsShown()

  watch([() => wanted().id, isShown], ([id]) => {
    if (!isShown.value) return
    const isSameVisit = course.value?.id === id && course.value === study.courseInfo
    if (!isSameVisit) visit.value += 1
  })
  // From here on it counts for another class or path, which a link has named.
  watch(
    () => study.courseInfo,
    (opened) => {
      const isOpenedAgain = course.value && course.value !== opened && course.value.id === opened?.id
      if (isOpenedAgain && isShown.value) visit.value += 1
    },
  )

  /** Without another page in between, another device may have changed anything. */
  let news: News = 'examResults'
  onBeforeRouteLeave((to) => {
    news = changedBy[to.name as ScreenName] ?? 'examResults'
  })
  useComeBack(() => {
    if (entered.status.value === 'failed') void entered.reload()
    const isHere = course.value && course.value === study.courseInfo
    if (isHere && news !== 'nothing') void refresh(news)
    news = 'examResults'
  })

  /** Gives the store's record of the course; nothing where another one has come between. */
  async function enter(): Promise<OpenCourse | undefined> {
    const { id, type, isRequired, sourceId, isRequest } = wanted()
    const isLoaded = study.courseInfo?.id === id && !isRequest
    startVisit(route.query.entrance)
    if (!isLoaded) await study.getCourseInfo({ courseId: id, type, isRequired, sourceId })
    else if (study.courseInfo === lastShown) void refresh('examResults')
    if (study.courseInfo?.id !== id || !isStudiedHere(study.courseInfo)) return undefined
    return (lastShown = study.courseInfo)
  }

  watch(course, (course) => {
    if (!course) return
    useCourseStore().UPDATE_COURSE_LIST_ITEM({
      id: course.id,
      next: (row) => (row.visits = (row.visits ?? 0) + 1),
    })
  })

  useCourseShare(() => course.value)

  async function refresh(changed: News): Promise<void> {
    // The course can be studied without it.
    await study.updateCourseProgress({ withExams: changed === 'examResults' }).catch(console.warn)
  }

  return { visit, entered }
}
