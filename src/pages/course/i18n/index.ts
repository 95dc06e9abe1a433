import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** Courses, subjects and what is studied in them. */
export const studyStrings = defineTexts({ zh, en })
