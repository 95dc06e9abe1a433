import { fillIn } from '@/commons/texts'
import { useCourseStore } from '@/store/course/course'
import { studyStrings } from '../i18n'

/** What the firm has set for the films and sounds of courses. */
export function mayChangeSpeed(): boolean {
  return !!Number(useCourseStore().courseRule?.processRule.TIME_PLAY)
}

/** Why a film doesn't count as done that was seen to its end, at double speed. Empty where the firm has set no figure. */
export function howTimeCounts(): string {
  const percent = Number(useCourseStore().courseRule?.processRule.VIDEO_PALY_THRESHOLD)
  return percent ? fillIn(studyStrings.tips.howTimeCounts, percent) : ''
}
