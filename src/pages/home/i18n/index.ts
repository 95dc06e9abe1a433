import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** The home portal, its search, and the message centre with to-do lists and homework. */
export const homeStrings = defineTexts({ zh, en })
