import type { AskExpertRecord, AskTopic } from '@/api/community/records'
import { circleStrings } from './i18n/circle'

export type Counts = readonly (readonly [count: number | undefined, word: string])[]

/** What topics and experts are measured by, wherever they are shown. */

export function countsOfTopic({
  watchedCount,
  expertCount,
  questionCount = 0,
  articleCount = 0,
}: AskTopic): Counts {
  return [
    [watchedCount, circleStrings.followers(watchedCount)],
    [expertCount, circleStrings.experts(expertCount)],
    [questionCount + articleCount, circleStrings.posts(questionCount + articleCount)],
  ]
}

/** Who looks for a topic wants to know whether people ask there. */
export function countsOfFoundTopic({ questionCount = 0, ...topic }: AskTopic): Counts {
  return [...countsOfTopic(topic).slice(0, 2), [questionCount, circleStrings.questions(questionCount)]]
}

export function countsOfExpert({ careNum, discussNum, questionCount }: AskExpertRecord): Counts {
  return [
    [careNum, circleStrings.followers(careNum)],
    [discussNum, circleStrings.discussions(discussNum)],
    [questionCount, circleStrings.posts(questionCount)],
  ]
}
