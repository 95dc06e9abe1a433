import type { Component } from 'vue'
import IconLesson from '~icons/ri/artboard-line'
import IconBook from '~icons/ri/book-open-line'
import IconDocument from '~icons/ri/file-text-line'
import IconAudio from '~icons/ri/headphone-line'
import IconPicture from '~icons/ri/image-line'
import IconLink from '~icons/ri/link'
import IconVideo from '~icons/ri/play-circle-line'
import IconPackage from '~icons/ri/slideshow-3-line'
import IconSurvey from '~icons/ri/survey-line'
import IconTask from '~icons/ri/task-line'
import IconExam from '~icons/ri/todo-line'
import { sectionTypes, type Section, type SectionType } from '@/api/course'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { studyStrings } from '../i18n'

const { pdf, image, url, scorm, mp3, mp4, epub, task, exam, other } = sectionTypes
const { survey, assessment, kj, onlineVideo } = sectionTypes

export const iconOf: Record<SectionType, Component> = {
  [pdf]: IconDocument,
  [image]: IconPicture,
  [url]: IconLink,
  [scorm]: IconPackage,
  [mp3]: IconAudio,
  [mp4]: IconVideo,
  [epub]: IconBook,
  [task]: IconTask,
  [exam]: IconExam,
  [other]: IconDocument,
  [survey]: IconSurvey,
  [assessment]: IconSurvey,
  [kj]: IconLesson,
  [onlineVideo]: IconVideo,
}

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
