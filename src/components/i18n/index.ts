import { defineTexts } from '@/commons/texts'
import { en } from './strings-en'
import { zh } from './strings-zh'

/** Texts of the components that every area shares. */
export const componentsStrings = defineTexts({ zh, en })
