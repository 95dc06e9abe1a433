import { useCourseStore } from '@/store/course/course'

/** What the firm has set for the films and sounds of courses. */
export function mayChangeSpeed(): boolean {
  return !!Number(useCourseStore().courseRule?.processRule.TIME_PLAY)
}
