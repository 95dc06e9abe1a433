import { defineTexts } from '@/commons/texts'

export const searchFieldTexts = defineTexts({
  zh: { hint: '请输入你要搜索的内容', clear: '清空' },
  en: { hint: 'Search for…', clear: 'Clear' },
})
