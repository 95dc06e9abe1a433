import { defineTexts } from '@/commons/texts'

/** Beside the shared texts of scores in `components/i18n`. */
export const scoreTexts = defineTexts({
  zh: { scoreWork: '请对作品进行评分' },
  en: { scoreWork: 'Please rate this work' },
})
