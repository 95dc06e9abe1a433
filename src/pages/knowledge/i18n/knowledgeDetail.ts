/*
 * Holds the Chinese and English wording for a single knowledge item; both languages carry the same
 * keys, so a new text needs two entries.
 */
import { defineTexts } from '@/commons/texts'

export const knowledgeDetailStrings = defineTexts({
  zh: {
    more: '更多',
    collected: '已收藏',
    openReader: '打开阅读',
    onlyOnPhones: '浏览器不支持该类型文件，请到App查看',
    lessons: '目录',
    toList: '看看其他知识',
  },
  en: {
    more: 'More',
    collected: 'Saved',
    openReader: 'Read',
    onlyOnPhones: 'Browsers can’t show this kind of file. Please open it in the app.',
    lessons: 'Contents',
    toList: 'See other documents',
  },
})
