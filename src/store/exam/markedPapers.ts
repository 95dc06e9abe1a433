import type { PaperToMark } from '@/api/todos'
import { JustChanged } from '@/commons/lists/justChanged'
import { defineTexts } from '@/commons/texts'

/** What a teacher has just marked: their list of papers may have been read before. */
export const markedPapers = new JustChanged<PaperToMark>()

export const markedTexts = defineTexts({
  zh: { byOther: '您好，该试卷已被其他老师评卷，请阅其他试卷' },
  en: { byOther: 'Another teacher has marked this paper. Please go on with the others.' },
})
