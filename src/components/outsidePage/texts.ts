import { defineTexts } from '@/commons/texts'

export const outsidePageTexts = defineTexts({
  zh: { close: '关闭', openOutside: '单独打开' },
  en: { close: 'Close', openOutside: 'Open on its own' },
})
