import { defineTexts } from '@/commons/texts'

export const shareTexts = defineTexts({
  zh: {
    share: '分享',
    copy: '复制链接',
    copied: '复制成功',
    notCopied: '没有复制成功，请复制网页地址',
  },
  en: {
    share: 'Share',
    copy: 'Copy link',
    copied: 'Copied',
    notCopied: 'This could not be copied. Please copy the address of the page.',
  },
})
