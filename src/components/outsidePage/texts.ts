import { defineTexts } from '@/commons/texts'

export const outsidePageTexts = defineTexts({
  zh: { close: '关闭', openOutside: '在浏览器中打开' },
  en: { close: 'Close', openOutside: 'Open in the browser' },
})
