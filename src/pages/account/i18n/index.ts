import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** Signing in, and the pages before it. */
export const sysStrings = defineTexts({ zh, en })
