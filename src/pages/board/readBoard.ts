import { dashTemplate } from '@/api/board'
import { readAhead } from '@/commons/readAhead'

/** The list reads a board before its page opens: whoever can't have it stays where they are. */
export const readBoard = readAhead(dashTemplate)
