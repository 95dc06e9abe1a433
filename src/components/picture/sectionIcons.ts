/*
 * Assigns an icon to every type of section. The `Record` over `SectionType` makes a type without
 * an icon fail the type check, so a new type has to be added here as well. Some share one: `pdf`
 * and `other`, `mp4` and `onlineVideo`, `survey` and `assessment`.
 */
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
import { sectionTypes, type SectionType } from '@/api/sectionTypes'

/**
 * The names are taken out to serve as computed keys: the table is looked up by a type's value, not
 * by its name.
 */
const { pdf, image, url, scorm, mp3, mp4, epub, task, exam, other } = sectionTypes
const { survey, assessment, kj, onlineVideo } = sectionTypes

/** For course sections, and for the files that come with a course or a learning path. */
export const sectionIcons: Record<SectionType, Component> = {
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
