import { defineTexts } from '../texts'

/** Texts that the app's core shows in every area. */
export const commonsStrings = defineTexts({
  zh: {
    notBuilt: '该页面正在建设中',
    back: '返回',
    notFound: '页面不存在或已被移除',
    home: '返回首页',
    loading: '正在加载中...',
  },
  en: {
    notBuilt: 'This page is still to come.',
    back: 'Back',
    notFound: 'This page does not exist any more.',
    home: 'To the home page',
    loading: 'Loading…',
  },
})
