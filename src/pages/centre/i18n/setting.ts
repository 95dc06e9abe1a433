import { defineTexts } from '@/commons/texts'

export const settingTexts = defineTexts({
  zh: { feedBack: '意见反馈' },
  en: { feedBack: 'Feedback' },
})
