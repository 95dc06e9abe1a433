import { defineTexts } from '@/commons/texts'

/** Who reports to the member. */
export const mySubordinate = defineTexts({
  zh: { pageTitle: '我的下属', detailPageTitle: '下属主页', searchInputText: '输入姓名搜索下属' },
  en: { pageTitle: 'My team', detailPageTitle: 'Team member', searchInputText: 'Find somebody by name' },
})
