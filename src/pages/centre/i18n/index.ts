import { defineTexts } from '@/commons/texts'

/** The personal centre and its settings. */
export const profileStrings = defineTexts({
  zh: {
    kindlyReminder: '温馨提示',
    setting: { feedBack: '意见反馈' },
    languageError1: '您所在的企业未开放语言切换，如有需要请联系管理员',
  },
  en: {
    kindlyReminder: 'Notice',
    setting: { feedBack: 'Feedback' },
    languageError1:
      'Your company has one language only. Please contact your administrator if you need another.',
  },
})
