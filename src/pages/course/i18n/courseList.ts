import { defineTexts } from '@/commons/texts'

/** Filters of the course list. */
export const courseListStrings = defineTexts({
  zh: { owner: '课程归属', anyTopic: '全部类型' },
  en: { owner: 'Source', anyTopic: 'Topics' },
})
