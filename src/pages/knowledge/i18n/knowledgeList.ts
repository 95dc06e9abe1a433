import { shortNumber } from '@/commons/filters'
import { defineTexts } from '@/commons/texts'

export const knowledgeListStrings = defineTexts({
  zh: {
    catalogue: '知识目录',
    points: (count: number) => `${shortNumber(count)}积分`,
    views: (count: number) => `${shortNumber(count)}次浏览`,
    downloads: (count: number) => `${shortNumber(count)}次下载`,
    score: '评分',
  },
  en: {
    catalogue: 'Categories',
    points: (count) => (count === 1 ? '1 point' : `${shortNumber(count)} points`),
    views: (count) => (count === 1 ? '1 view' : `${shortNumber(count)} views`),
    downloads: (count) => (count === 1 ? '1 download' : `${shortNumber(count)} downloads`),
    score: 'Score',
  },
})
