import { shortNumber } from '@/commons/filters'
import { defineTexts } from '@/commons/texts'

/** Texts of the course list and its filters. */
export const courseListStrings = defineTexts({
  zh: {
    owner: '课程归属',
    owners: { 0: '全部', 1: '集团', 2: '本公司', 3: '其他公司' },
    anyTopic: '全部类型',
    topicTypes: '类别',
    topics: '标签',
    all: '全部',
    clear: '清除筛选',
    hours: (count: number) => `${count}学时`,
    credits: (count: number) => `${count}学分`,
    visits: (count: number) => `${shortNumber(count)}人浏览过`,
    score: '评分',
  },
  en: {
    owner: 'Source',
    owners: { 0: 'All', 1: 'Group', 2: 'My company', 3: 'Other companies' },
    anyTopic: 'Topics',
    topicTypes: 'Type',
    topics: 'Topic',
    all: 'All',
    clear: 'Clear filters',
    hours: (count) => (count === 1 ? '1 class hour' : `${count} class hours`),
    credits: (count) => (count === 1 ? '1 credit' : `${count} credits`),
    visits: (count) => (count === 1 ? '1 view' : `${shortNumber(count)} views`),
    score: 'Score',
  },
})
