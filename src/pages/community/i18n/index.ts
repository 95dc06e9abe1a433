import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** The community: feeds, posts, discussions, topics and experts. */
export const askStrings = defineTexts({ zh, en })
