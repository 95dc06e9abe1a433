import { defineTexts } from '../texts'

/** What the backend's refusals mean to a learner, by their code. */
export const errorCodeStrings = defineTexts({
  zh: { network: '网络连接失败，请检查网络后重试', '3': '系统繁忙，请稍后重试' },
  en: {
    network: 'No connection. Check your network and try again.',
    '3': 'The system is busy. Please try again.',
  },
})
