/*
 * Holds the words of the document view in Chinese and English, under the same keys in both. `{0}`
 * and `{1}` keep places for a page's number and the count of pages, so a translation needs them
 * too.
 */
import { defineTexts } from '@/commons/texts'

export const pdfTexts = defineTexts({
  zh: {
    loading: '加载中...',
    page: '第 {0} 页',
    pageOf: '第 {0} 页，共 {1} 页',
    locked: '文档设有密码，无法在这里打开',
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
    locked: "This document has a password and can't be opened here.",
    pageFailed: 'This page could not be shown.',
    retry: 'Try again',
    previous: 'Previous page',
    next: 'Next page',
    modeTip: 'Swipe left or right to turn the page',
  },
})
