import { defineTexts } from '@/commons/texts'

export const pdfTexts = defineTexts({
  zh: {
    loading: '加载中...',
    page: '第 {0} 页',
    pageOf: '第 {0} 页，共 {1} 页',
    pageFailed: '这一页没有显示出来',
    retry: '重试',
    previous: '上一页',
    next: '下一页',
    modeTip: '左右滑动翻页',
  },
  en: {
    loading: 'Loading…',
    page: 'Page {0}',
    pageOf: 'Page {0} of {1}',
    pageFailed: 'This page could not be shown.',
    retry: 'Try again',
    previous: 'Previous page',
    next: 'Next page',
    modeTip: 'Swipe left or right to turn the page',
  },
})
