import { sectionTypes, type Section } from '@/api/course'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { inkOf } from '@/components/list/factCard'
import { studyTone } from '@/components/list/studyLook'
import { studyStrings } from '../i18n'

const { task, exam } = sectionTypes

/** How far the learner is; nothing before the first study. */
export function statusText({ sectionType, finishStatus = 0 }: Section): string {
  const { course, pendingReview } = studyStrings
  const { examSectionStatus, sectionStatus } = studyTerms
  const ofExam: Partial<Record<number, string>> = examSectionStatus
  const ofTask: Partial<Record<number, string>> = {
    2: sectionStatus[2],
    5: pendingReview,
    6: course.rejected,
  }
  const ofOthers: Partial<Record<number, string>> = {
    1: sectionStatus[1],
    2: sectionStatus[2],
    4: sectionStatus[4],
  }
  const texts = sectionType === exam ? ofExam : sectionType === task ? ofTask : ofOthers
  return texts[finishStatus] ?? ''
}

const rejected = 6

export function statusInk({ finishStatus }: Section): string {
  return inkOf[finishStatus === rejected ? 'red' : studyTone(finishStatus)]
}
