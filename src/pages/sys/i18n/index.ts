import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** Signing in, registration, lost passwords, and the pages before them. */
export const sysStrings = defineTexts({ zh, en })
