import { defineTexts } from '@/commons/texts'

/** Who reports to the member. */
export const mySubordinate = defineTexts({
  zh: { pageTitle: '我的下属', searchInputText: '输入姓名搜索下属' },
  en: { pageTitle: 'My team', searchInputText: 'Find somebody by name' },
})
