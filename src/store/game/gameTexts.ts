import { defineTexts } from '@/commons/texts'

export const gameTexts = defineTexts({
  zh: { offline: '网络异常请检查网络' },
  en: { offline: 'No connection. Please check your network.' },
})
