import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** The firm's knowledge base. */
export const knowledgeStrings = defineTexts({ zh, en })
