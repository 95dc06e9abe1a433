import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** Exams, live broadcasts, surveys, practice tests, and the lists of activities and classes. */
export const activityStrings = defineTexts({ zh, en })
