/*
 * Tells whether an entry status is in a fixed list.
 */
import type { EntryStatus } from '@/store/exam/entryStatus'

const details = [6, 7, 9, 16, 19, 23, 24, 26, 33]

export const isExamDetail = (status: EntryStatus): boolean => details.includes(status)
