import { defineTexts } from '@/commons/texts'

/** The list of learning paths and its filters. */
export const subjectListStrings = defineTexts({
  zh: {
    owner: '所属组织',
    orders: { 0: '最新', 1: '最热', 2: '好评' },
    anyTopic: '筛选',
    kinds: { 0: '普通专题', 1: '个性化专题', 2: '学习地图', 3: '外部专题' },
    all: '全部专题',
  },
  en: {
    owner: 'Source',
    orders: { 0: 'Latest', 1: 'Hot', 2: 'Praise' },
    anyTopic: 'Filter',
    kinds: { 0: 'Path', 1: 'For you', 2: 'Map', 3: 'External' },
    all: 'All learning paths',
  },
})
