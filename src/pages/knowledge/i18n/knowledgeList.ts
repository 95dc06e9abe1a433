/*
 * Holds the wording of the knowledge list in both languages; counts are shortened first, and
 * English then passes them to `counted` with their noun.
 */
import { shortNumber } from '@/commons/filters'
import { counted, defineTexts } from '@/commons/texts'

export const knowledgeListStrings = defineTexts({
  zh: {
    catalogue: '知识目录',
    points: (count: number) => `${shortNumber(count)}积分`,
    views: (count: number) => `${shortNumber(count)}次浏览`,
    score: '评分',
  },
  en: {
    catalogue: 'Categories',
    points: (count) => counted(shortNumber(count), 'point'),
    views: (count) => counted(shortNumber(count), 'view'),
    score: 'Score',
  },
})
