import { defineTexts } from '@/commons/texts'

/** The personal centre and its settings. */
export const profileStrings = defineTexts({
  zh: {
    kindlyReminder: '温馨提示',
    /** Title and buttons of a question. */
    profilePopTip: ['温馨提示', '取消', '确认'],
    dlExit: '取消',
    setting: { selectLanguageTips: '确定切换语言吗？' },
    languageError1: '您所在的企业未开放语言切换，如有需要请联系管理员',
    languageError2: '未获取到您的组织信息，请重新登录后再试',
  },
  en: {
    kindlyReminder: 'Notice',
    profilePopTip: ['Notice', 'Cancel', 'Confirm'],
    dlExit: 'Cancel',
    setting: { selectLanguageTips: 'Switch the language?' },
    languageError1:
      'Your company has one language only. Please contact your administrator if you need another.',
    languageError2: 'Your organization could not be found. Please sign in again.',
  },
})
