/*
 * Two labels, for feedback and face recognition, in both languages.
 */
import { defineTexts } from '@/commons/texts'

export const settingTexts = defineTexts({
  zh: { feedBack: '意见反馈', face: '人脸识别设置' },
  en: { feedBack: 'Feedback', face: 'Face recognition' },
})
