import type { Component } from 'vue'
import IconCourse from '~icons/ri/book-open-line'
import IconClass from '~icons/ri/group-line'
import IconLink from '~icons/ri/link'
import IconLive from '~icons/ri/live-line'
import IconSurvey from '~icons/ri/survey-line'
import IconTask from '~icons/ri/task-line'
import IconExam from '~icons/ri/todo-line'
import type { SubjectItem } from '@/api/path'
import { itemTypes } from '@/api/sectionTypes'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { subjectStrings } from './i18n'

const { link, task, exam, course, survey, assessment, live } = itemTypes

export const iconOf: Partial<Record<number, Component>> = {
  [link]: IconLink,
  [task]: IconTask,
  [exam]: IconExam,
  [course]: IconCourse,
  [itemTypes.class]: IconClass,
  [survey]: IconSurvey,
  [assessment]: IconSurvey,
  [live]: IconLive,
}

/** A label's text, and its look as `CBtn` has them: 1 under way, 3 not begun or stopped, 4 finished. */
export type Mark = { text: string; look: number }

const looksOfCourse = [3, 1, 4, 3, 4, 1, 3, 1]
const looksOfOthers: Partial<Record<number, number>> = { 1: 1, 2: 4, 5: 3, 6: 3 }

/** How far the learner is in an item. Only courses, exams and tasks tell. */
export function markOf({
  sectionType: type,
  progress,
}: Pick<SubjectItem, 'sectionType' | 'progress'>): Mark | undefined {
  const { finishStatus } = progress
  if (type === task && finishStatus === 5) return { text: subjectStrings.pendingReview, look: 4 }
  if (type !== course && type !== exam) return undefined

  const kind = Number(progress.sectionType)
  const texts: Partial<Record<number, string>> =
    kind === exam ? studyTerms.examSectionStatus : studyTerms.sectionStatus
  const text = texts[finishStatus]
  const look = (kind === course ? looksOfCourse : looksOfOthers)[finishStatus] ?? 3
  return text ? { text, look } : undefined
}

export function typeNameOf({ sectionType }: Pick<SubjectItem, 'sectionType'>): string {
  const names: Partial<Record<number, string>> = studyTerms.sectionType
  return names[sectionType] ?? ''
}
