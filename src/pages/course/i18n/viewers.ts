import { defineTexts } from '@/commons/texts'

export const viewerStrings = defineTexts({
  zh: {
    preview: '文件预览',
    wrongAddress: '链接的地址不正确',
    lessons: '目录',
    notShown: '页面没有显示？',
    openOutside: '单独打开',
  },
  en: {
    preview: 'File preview',
    wrongAddress: 'The address of this link is not right.',
    lessons: 'Contents',
    notShown: 'Nothing to see?',
    openOutside: 'Open on its own',
  },
})
