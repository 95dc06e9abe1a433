import { sectionTypes, type Section } from '@/api/course'
import { fillIn } from '@/commons/texts'
import { useCourseStore } from '@/store/course/course'
import { studyStrings } from '../i18n'

/* What the firm has set for the sections of courses. */

export function mayChangeSpeed(): boolean {
  return !!Number(useCourseStore().courseRule?.processRule.TIME_PLAY)
}

/** Why a film doesn't count as done that was seen to its end, at double speed. Empty where the firm has set no figure. */
export function howTimeCounts(): string {
  const percent = Number(useCourseStore().courseRule?.processRule.VIDEO_PALY_THRESHOLD)
  return percent ? fillIn(studyStrings.tips.howTimeCounts, percent) : ''
}

const { pdf, image, url, epub } = sectionTypes
const openedOnes: number[] = [pdf, image, url, epub]

/** How long what was opened has to be read until it is done; 0 where the firm has set no figure. */
export function secondsToRead(): number {
  return Number(useCourseStore().courseRule?.courseTime.courseCompletionRules) || 0
}

/** Why a document doesn't count as done that was opened. Empty where the firm has set no figure, and for other types. */
export function howOpeningCounts({ sectionType }: Section): string {
  const seconds = secondsToRead()
  return seconds && openedOnes.includes(sectionType)
    ? fillIn(studyStrings.tips.howOpeningCounts, seconds)
    : ''
}
