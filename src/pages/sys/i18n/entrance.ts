import { defineTexts } from '@/commons/texts'

/** Texts of the pages for links from outside. */
export const entranceStrings = defineTexts({
  zh: { notOpened: '无法打开', unknown: '未知错误', close: '关闭' },
  en: { notOpened: 'Not available', unknown: 'Unknown error', close: 'Close' },
})
