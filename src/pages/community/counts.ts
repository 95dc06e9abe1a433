import type { AskExpertRecord, AskTopic } from '@/api/community/records'
import { askStrings } from './i18n'

export type Counts = readonly (readonly [count: number | undefined, word: string])[]

/** What topics and experts are measured by, wherever they are shown. */

export function countsOfTopic({
  watchedCount,
  expertCount,
  questionCount = 0,
  articleCount = 0,
}: AskTopic): Counts {
  return [
    [watchedCount, askStrings.kFollow],
    [expertCount, askStrings.askExpert],
    [questionCount + articleCount, askStrings.askContentText],
  ]
}

export function countsOfExpert({ careNum, discussNum, questionCount }: AskExpertRecord): Counts {
  return [
    [careNum, askStrings.kFollow],
    [discussNum, askStrings.askDiscuss],
    [questionCount, askStrings.askContentText],
  ]
}
