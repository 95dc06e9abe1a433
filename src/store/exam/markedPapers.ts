import type { PaperToMark } from '@/api/todos'
import { JustChanged } from '@/commons/lists/justChanged'

/** What a teacher has just marked: their list of papers may have been read before. */
export const markedPapers = new JustChanged<PaperToMark>()
